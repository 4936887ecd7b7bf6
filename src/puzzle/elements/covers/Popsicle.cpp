#include "puzzle/elements/covers/Popsicle.h"

#include "puzzle/elements/covers/PopsicleGenerator.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/layers/GameStatePopsicle.h"

Popsicle::Popsicle(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

void Popsicle::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool) {
  SceneState = gamePuzzleState;
  SceneState->Object()->SetParent(block.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::BLOCK_STATUS_LAYER),
                                  Keep::Local);
  SceneState->GetTransform()->SetLocalScale({1, 1, 1});
}

PopedResult Popsicle::PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) { return {PopResult::NotPop}; }

int Popsicle::InitSubPopsicleOwner(const BlockList& blocks) {
  int count = 0;
  for (PuzzleBlockInstance* block : blocks) {
    auto* part = dynamic_cast<SubPopsicle*>(block->PuzzleStatuses.Find(PopableElementType::Hidden));
    if (part && block->PuzzleStatuses.Contains(PopableElementType::Ice)) {
      part->Owner = this;
      ++count;
    } else {
      block->PuzzleStatuses.Remove(part);
    }
  }
  return count;
}

void Popsicle::AdjustTransform(const BlockList& blocks) { SceneState.As<GameStatePopsicle>()->AdjustTransform(blocks); }

void Popsicle::OnSubPopsicleDestroy() {
  if (--Life > 0) return;
  PopsicleGenerator::RemovePopsicle(*this);
  PopsicleGenerator::AddPopingPopSicle(*this);
  // PreStateTargetPop() registers the popsicle with its target, and OnPopingAnimFinish() then counts it. Keep this
  // order, because Pop() can call OnPopingAnimFinish() immediately.
  PuzzleGameMain::PuzzleScene()->PreStateTargetPop(GameTargetType::FindHidden, this);
  SceneState->Pop(Life, {this, &Popsicle::OnPopingAnimFinish});
}

void Popsicle::OnPopingAnimFinish() {
  PopsicleGenerator::RemovePopingPopSicle(*this);
  PuzzleGameMain::PuzzleScene()->OnStateTargetPop(GameTargetType::FindHidden, this);
}

SubPopsicle::SubPopsicle(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

bool SubPopsicle::CanPop(const PuzzlePoppingMethod& popMethod) const { return PuzzleState::CanPop(popMethod); }

PopedResult SubPopsicle::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  _lastPopGroupID = popMethod.PoppingGroup->ID();
  if (Owner) Owner->OnSubPopsicleDestroy();
  return {PopResult::Destroy};
}
