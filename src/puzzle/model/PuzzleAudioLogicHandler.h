#pragma once
#include "framework/SimpleSingleton.h"
#include "services/audio/WwiseAudioManager.h"

/// Lets the music rise with a long cascade, and lowers it after some quiet turns.
class PuzzleAudioLogicHandler : public SimpleSingleton<PuzzleAudioLogicHandler> {
 public:
  /// The music is not told: the level's bars set it when they open.
  void Reset();
  /// With each match of plain pieces.
  void TriggerHighLevel();
  /// With each turn.
  void CheckHighLevelKeep();

 private:
  void SetLevel(WwiseAudioManager::BgmLevel level);

  WwiseAudioManager::BgmLevel _currentLevel = WwiseAudioManager::BgmLevel::Common;
  bool _justBecomeHigh = false;  // the turns in which it rose never lower it
};
