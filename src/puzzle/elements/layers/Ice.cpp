#include "puzzle/elements/layers/Ice.h"

#include "puzzle/elements/covers/PopsicleGenerator.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/layers/GameStatePan.h"

Ice::Ice(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

void Ice::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  if (SceneState) {
    Ref<SceneObject> view = SceneState->Object();
    view->SetParent(block.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::BLOCK_UPPER_LAYER), Keep::World);
    view->SetIndex(0);
    SceneState->Reset(Life);
  }
  RefreshPan(block);
}

PopedResult Ice::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  int cracked = std::min(Life, popMethod.Damage());  // the damage can be higher than the remaining life
  PopedResult result = ApplyHit(popMethod, _owner);
  PopsicleGenerator::AddPopingIce(*this);
  auto count = [this, cracked] {
    PopsicleGenerator::RemovePopingIce(*this);
    PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(GameTargetType::ClearIce, -cracked);
  };
  if (SceneState)
    SceneState->Pop(Life, count);
  else
    count();
  if (Life > 0) RefreshPan(*_owner);
  return result;
}

void Ice::OnKill() { RefreshPan(*_owner); }

void Ice::RefreshPan(PuzzleBlockInstance& block) {
  for (PuzzleDir dir : {PuzzleDir::None, PuzzleDir::Up, PuzzleDir::Left, PuzzleDir::UpLeft})
    if (PuzzleBlockInstance* anchor = block.GetCoordNeighbour(dir)) Reset(*anchor, "IcePan");
}

void Ice::Reset(PuzzleBlockInstance& anchor, const std::string& name) {
  int count = 0, thinnest = 2;
  for (PuzzleDir dir : {PuzzleDir::None, PuzzleDir::Right, PuzzleDir::Down, PuzzleDir::DownRight}) {
    PuzzleBlockInstance* block = anchor.GetCoordNeighbour(dir);
    auto* ice = block ? dynamic_cast<Ice*>(block->PuzzleStatuses.Find(PopableElementType::Ice)) : nullptr;
    if (!ice) continue;
    ++count;
    thinnest = std::min(thinnest, ice->Life);
  }
  PanStateManager& pans = *anchor.ParentBoard()->PanStateManager();
  if (count < 3)
    pans.RemoveGameState(anchor, name);
  else
    pans.GetGameState(anchor, name)->ReSet(std::max(thinnest - 1, 0));
}
