/*
 * Moves the music between a common and a high level, judged by counts in the game statistics,
 * where TriggerHighLevel() sets a flag that protects the high level from the next full check in
 * CheckHighLevelKeep().
 */
#include "puzzle/model/PuzzleAudioLogicHandler.h"

#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using BgmLevel = WwiseAudioManager::BgmLevel;

void PuzzleAudioLogicHandler::Reset() {
  _currentLevel = BgmLevel::Common;
  _justBecomeHigh = false;
}

void PuzzleAudioLogicHandler::TriggerHighLevel() {
  int matches = PuzzleGameMain::GameStatistics()->GetNormalNodePopCount();
  if (_currentLevel != BgmLevel::Common || matches < SwitchConfiguration::Instance()->SwtichBGMTriggerCount) return;
  SetMusicLevel(BgmLevel::High);
  _justBecomeHigh = true;
}

void PuzzleAudioLogicHandler::CheckHighLevelKeep() {
  const SwitchConfiguration& settings = *SwitchConfiguration::Instance();
  PuzzleGameStatistics::PuzzleInfo& counted = PuzzleGameMain::GameStatistics()->GamePuzzleInfo;
  // An early return keeps the flag and the counts, so both last until enough turns are counted.
  if (counted.CheckTurn < settings.CheckTurn) return;
  // Both counts must be low; one busy count keeps the intense music.
  bool quiet = counted.EliminatedItemsInCheckTurn <= settings.KeepBGMItemCount &&
               counted.EliminatedNodeAndObstacleInCheckTurn <= settings.KeepBGMNodeCount;
  if (quiet && !_justBecomeHigh && _currentLevel == BgmLevel::High) SetMusicLevel(BgmLevel::Common);
  _justBecomeHigh = false;
  counted.ResetCheckTurnInfo();
}

void PuzzleAudioLogicHandler::SetMusicLevel(BgmLevel level) {
  _currentLevel = level;
  WwiseAudioManager::Instance()->SetBgmLevel(level);
}
