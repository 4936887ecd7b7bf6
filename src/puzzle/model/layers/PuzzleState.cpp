/*
 * Supplies the shared behaviour of layers: default answers, the bookkeeping of hits and the link
 * to the view. CanPop compares the group of a hit with the one that ApplyHit stored last, so
 * further hits of the same group are refused until another group has hit the layer.
 */
#include "puzzle/model/layers/PuzzleState.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/layers/GamePuzzleState.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleState::PuzzleState(NodeState s, int l) : Life(l), State(s) {}

PopedResult PuzzleState::PopSelf(PuzzlePoppingMethod&, PuzzleNodeInstance*, bool) { return {}; }

bool PuzzleState::CanPopNode() const { return true; }

bool PuzzleState::CanPopByNeighbour(const PuzzlePoppingMethod&) const { return false; }

bool PuzzleState::CanPopNeighbour(const PuzzlePoppingMethod&) const { return true; }

bool PuzzleState::CanPop(const PuzzlePoppingMethod& popMethod) const {
  if (_lastPopGroupID == popMethod.PoppingGroup->ID()) return false;
  // Hits from a neighbouring cell need CanPopByNeighbour, which is false in this class, so only
  // layers that override it accept them.
  return !popMethod.IsPopingNeighbour || CanPopByNeighbour(popMethod);
}

void PuzzleState::OnKill() {}

NodeType PuzzleState::GetOwnerType() const { return NodeType::None; }

FastVector2Int PuzzleState::GetOwnerCoord() const { return FastVector2Int::Zero; }

void PuzzleState::SetLauncher(Ref<GamePuzzleNode> launcher, int) {
  _launcherTransform = launcher ? launcher->GetTransform() : nullptr;
}

// Neither checks CanPop nor removes the layer; the caller has to act on the result. Life may fall
// below 0: with Life 2, damage 3 gives -1 and Destroy, while damage 1 gives 1 and NotDestroy.
PopedResult PuzzleState::ApplyHit(const PuzzlePoppingMethod& popMethod, PuzzleBlockInstance* block) {
  _lastPopGroupID = popMethod.PoppingGroup->ID();
  if (block) block->LastPopInfo.RecordPopInfo(popMethod, *this);
  Life -= popMethod.Damage();
  return {Life < 1 ? PopResult::Destroy : PopResult::NotDestroy};
}

InfluenceParam PuzzleState::Swallow(const InfluenceParam& influPara) {
  if (SceneState) SceneState->DoInfluenceAni(influPara);
  // The result carries neither the type nor the source of the influence.
  return {.LastResult = InfluenceResult::Swallow};
}

void PuzzleState::BindView(Ref<GamePuzzleState> view, const PuzzleBoard& board, Vector3 position) {
  SceneState = view;
  if (!view) return;
  view->logicState = this;
  view->Object()->SetParent(board.BoardView->GetGridLayer(GamePuzzleBoard::NODE_UPPER_LAYER), Keep::Local);
  view->GetTransform()->SetPosition(position);
  view->GetTransform()->SetLocalScale({1, 1, 1});
  view->SetSortLayer(GamePuzzleBoard::GetSortLayer(GamePuzzleBoard::NODE_UPPER_LAYER));
  GameMain::GamePuzzleScene()->SetMaterial(view->UsedMaterials, view->Object()->Name());
}
