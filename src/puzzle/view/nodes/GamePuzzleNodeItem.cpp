#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

#include "engine/motion/Animator.h"
#include "framework/timers/FrameTimer.h"
#include "puzzle/elements/items/PuzzleItemNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

Ref<PuzzleItemNodeInstance> GamePuzzleNodeItem::ItemNode() const { return NodeInstance.As<PuzzleItemNodeInstance>(); }

void GamePuzzleNodeItem::Reset() {
  GamePuzzleNode::Reset();
  SetIdleSpeed(1);
  float stepDelay = 0, delayBeforePop = 0;
  EliminateConfiguration::Instance()->GetEliminateProperty(ItemName(), stepDelay, delayBeforePop, _dieDelay);
  _startDropOutDelay = _dieDelay;
}

void GamePuzzleNodeItem::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  if (Ref<GamePuzzleBlock> block = StayingBlock()) block->DoHighlight();
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
}

void GamePuzzleNodeItem::PauseNodeIdleEffect(bool withScale) {
  SetWrappedSize(withScale);
  SetIdleSpeed(0);
}

void GamePuzzleNodeItem::PlayNodeIdleEffect(bool withScale) {
  SetIdleSpeed(1);
  SetIdleSize(withScale);
}

void GamePuzzleNodeItem::SetIdleSpeed(float speed) {
  if (Ref<Animator> animator = Object()->FindInTree<Animator>()) animator->SetSpeed(speed);
}

void GamePuzzleNodeItem::RunAfterIfSamePiece(float seconds, Callback<void()> action) {
  MarlowFramework::FrameTimer::Start(seconds, [view = Ref(this), piece = NodeInstance, action] {
    if (view && piece && view->NodeInstance == piece) action();
  });
}

void GamePuzzleNodeItem::HideAfter(float seconds, Ref<SceneObject> part) {
  if (part) RunAfterIfSamePiece(seconds, [part] { part->SetActive(false); });
}
