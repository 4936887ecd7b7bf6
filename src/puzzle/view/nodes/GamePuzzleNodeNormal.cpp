#include "puzzle/view/nodes/GamePuzzleNodeNormal.h"

#include "puzzle/model/PuzzleAudioLogicHandler.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/Looks.h"

void GamePuzzleNodeNormal::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  // Play one sound per match. Each further match in the same turn plays a higher sound.
  bool leadsMatch =
      popMethod.PoppingType == EliminateType::PlayerClick && NodeInstance == popMethod.PoppingGroup->Trigger();
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
  if (leadsMatch) {
    Looks::Sound(WwiseAudioManager::EventType::ElementMatch, PuzzleGameMain::GameStatistics()->GetNormalNodePopCount());
    PuzzleAudioLogicHandler::Instance()->TriggerHighLevel();
  }
  ResetIndicate(-1);
}
