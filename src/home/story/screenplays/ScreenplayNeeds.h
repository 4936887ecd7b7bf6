#pragma once

/// Has workers load what the screenplay's later actions will show, so that no frame of it waits for a file. Only a
/// head start: whatever has not come by then is loaded on the spot.
void LoadAheadForScreenplay(Ref<SceneObject> screenplay);

/// Likewise the screenplays of the day's quests with their people and those people's clips; again for each new day.
Routine LoadAheadForEachDay();
