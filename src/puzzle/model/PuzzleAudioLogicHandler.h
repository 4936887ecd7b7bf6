#pragma once

/// Lets the music rise while much is popping.
class PuzzleAudioLogicHandler {
 public:
  // TODO: the levels of the music
  static void Reset() {}
  static void TriggerHighLevel() {}
  static void CheckHighLevelKeep() {}
};
