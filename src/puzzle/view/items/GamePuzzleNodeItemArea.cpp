#include "puzzle/view/items/GamePuzzleNodeItemArea.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/PuzzleViews.h"
#include "services/audio/WwiseAudioManager.h"

// TODO: its animator rests meanwhile.
float GamePuzzleNodeItemArea::ShowAsMerge() { return GamePuzzleNodeItem::ShowAsMerge() + 0.1f; }

// TODO: it swells first, here, in a swap and on a double tap.
void GamePuzzleNodeItemArea::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  PuzzleBlockInstance* block = NodeInstance->StayingBlock;
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
  PuzzleViews::After(EliminateConfiguration::Instance()->AreaPopEffectDelay, [block] { ShowPopEffect(*block); });
}

void GamePuzzleNodeItemArea::DoDoubleClick(Callback<void()> finishAction) {
  PuzzleViews::After(EliminateConfiguration::Instance()->AreaPopEffectDelay, finishAction);
}

// TODO: the explosion's effect.
void GamePuzzleNodeItemArea::ShowPopEffect(PuzzleBlockInstance&) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::BombExplosion);
}
