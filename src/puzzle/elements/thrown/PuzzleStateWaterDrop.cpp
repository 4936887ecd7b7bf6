#include "puzzle/elements/thrown/PuzzleStateWaterDrop.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/layers/GameStateWaterDrop.h"

namespace {
/// Plays the animation of a hit. The target is informed at once, but the drop only counts when the animation is
/// finished.
void ShowHitAndUpdateTarget(PuzzleState& drop, GameTargetType target, const PuzzlePoppingMethod& popMethod,
                            PuzzleBlockInstance* block) {
  Callback<void()> count;
  if (popMethod.PoppingType != EliminateType::SilencePop) {
    PuzzleGameMain::PuzzleScene()->PreStateTargetPop(target, &drop);
    count = [&drop, target] { PuzzleGameMain::PuzzleScene()->OnStateTargetPop(target, &drop); };
  }
  if (drop.SceneState)
    drop.SceneState->Pop(drop.Life, count);
  else
    count();
  // Clear the reference to the view, because another drop may reuse the view while this drop's piece still exists.
  if (drop.Life < 1) drop.SceneState = nullptr;
  if (block) GamePuzzleEffect::ShowBlockedChange(popMethod, *block);
}
}  // namespace

PuzzleStateWaterDrop::PuzzleStateWaterDrop(NodeState s, int l, PuzzleNodeInstance* owner)
    : NodePuzzleState(s, l, owner) {}

void PuzzleStateWaterDrop::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float delay) {
  NodePuzzleState::InitGameState(gamePuzzleState, node, delay);
  SceneState->Reset(Life);
  SceneState.As<GameStateWaterDrop>()->Init(node, _launcherTransform);
}

PopedResult PuzzleStateWaterDrop::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  PopedResult result = ApplyHit(popMethod, nullptr);
  ShowHitAndUpdateTarget(*this, GameTargetType::WaterDrop, popMethod, _owner->StayingBlock);
  return result;
}

InfluenceParam PuzzleStateWaterDrop::Influence(const InfluenceParam& influPara) { return Swallow(influPara); }

bool PuzzleStateWaterDrop::CanPopNeighbour(const PuzzlePoppingMethod&) const { return false; }

// ---- Water drop on a cell.

PuzzleStateWaterDrop2::PuzzleStateWaterDrop2(NodeState s, int l, PuzzleBlockInstance* owner)
    : BlockPuzzleState(s, l, owner) {}

void PuzzleStateWaterDrop2::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block,
                                          bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  SceneState->Reset(Life);
  SceneState.As<GameStateWaterDrop2>()->Init(block, _launcherTransform);
  if (block.IsCurrentBlock()) block.ParentBoard()->GenerateTarget(GameTargetType::WaterDrop2);
}

PopedResult PuzzleStateWaterDrop2::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  auto view = SceneState.As<GameStateWaterDrop2>();
  if ((!forcePop && !CanPop(popMethod)) || !view || view->IsFlying() || !_owner->StayingNode)
    return {PopResult::NotPop};
  PopedResult result = ApplyHit(popMethod, nullptr);
  // A pop of the type SilencePop removes the drop without counting it for the target. So allow the board to create
  // another drop.
  if (popMethod.PoppingType == EliminateType::SilencePop && _owner->IsCurrentBlock())
    _owner->ParentBoard()->AllowOneMoreTarget(GameTargetType::WaterDrop2);
  ShowHitAndUpdateTarget(*this, GameTargetType::WaterDrop2, popMethod, _owner);
  return result;
}

InfluenceParam PuzzleStateWaterDrop2::Influence(const InfluenceParam& influPara) { return Swallow(influPara); }

bool PuzzleStateWaterDrop2::CanPopNeighbour(const PuzzlePoppingMethod&) const { return false; }

bool PuzzleStateWaterDrop2::CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const {
  return !popMethod.IsItemPoping();
}
