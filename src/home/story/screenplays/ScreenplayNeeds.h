#pragma once

// Preloads the assets of screenplays in the background, so that frames don't have to wait for files. This is only an
// optimisation: an asset that isn't loaded in time is loaded synchronously. No further loads start after `requester` or
// the screenplay is destroyed.

/// Preloads everything that the actions of this screenplay show.
Task<> PreloadScreenplayNeeds(Ref<SceneObject> screenplay);

/// Preloads the screenplay with this name, its actors with their props, and the animation clips that the screenplay
/// names.
Task<> PreloadScreenplayWithActors(std::string screenplayName, Ref<Tracked> requester);

/// Preloads the screenplays of the day's quests, and then all other animation clips of their actors. Repeats this for
/// each new day of the story.
Routine PreloadScreenplaysOfEachDay(Ref<Tracked> requester);
