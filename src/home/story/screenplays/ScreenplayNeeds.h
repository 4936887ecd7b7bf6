#pragma once

// Workers load what screenplays will show, so that no frame of theirs waits for a file. Only a head start: whatever has
// not come by then is loaded on the spot. Nothing more is begun once the user is gone.

/// All that its actions show.
Task<> LoadAheadForScreenplay(Ref<SceneObject> screenplay);

/// The screenplay of that name, its people with what they hold, and the clips that it names.
Task<> LoadAheadForStartOf(std::string screenplayName, Ref<Tracked> user);

/// The same for the day's quests, and then those people's other clips; again for each new day.
Routine LoadAheadForEachDay(Ref<Tracked> user);
