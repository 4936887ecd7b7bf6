#pragma once
#include "framework/SimpleSingleton.h"
#include "services/audio/WwiseAudioManager.h"

/// Switches to more intense music during a long cascade, and back to the common music after some quiet turns.
class PuzzleAudioLogicHandler : public SimpleSingleton<PuzzleAudioLogicHandler> {
 public:
  /// Resets only this object's state. The music itself is set by the script LevelInspector.lua when a level opens.
  void Reset();
  /// Called for each match of normal pieces. Switches to the intense music if there were enough matches.
  void TriggerHighLevel();
  /// Called at the start and at the end of each turn. Switches back to the common music if few pieces popped.
  void CheckHighLevelKeep();

 private:
  void SetMusicLevel(WwiseAudioManager::BgmLevel level);

  WwiseAudioManager::BgmLevel _currentLevel = WwiseAudioManager::BgmLevel::Common;
  /// True if the intense music has started since the last CheckHighLevelKeep(). The next check then keeps the intense
  /// music.
  bool _justBecomeHigh = false;
};
