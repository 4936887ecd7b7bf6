/*
 * Takes pieces off the board and counts collectibles that leave the region being played. A normal
 * exit has two steps: DoDropOutStart() frees the cell, and DoDropOutDone() reports the piece to
 * its target and ends in Die(). Disappear() does the reporting at once, without waiting for the
 * view. The region check starts at one cell and works backwards through the cells that feed it,
 * because a collectible may count only after those ahead of it.
 */
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/pops/PuzzlePopGroupStateKiller.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace {

PuzzleNodeInstance* CollectibleIn(const PuzzleBlockInstance* block) {
  PuzzleNodeInstance* node = block ? block->StayingNode : nullptr;
  return node && node->Type == NodeType::DropCollect ? node : nullptr;
}

template <class Killer>
void KillLayer(IPoppable* layer, PuzzleNodeInstance& node, bool silencely) {
  PuzzleState* state = layer ? layer->AsState() : nullptr;
  // Layers that are not states are skipped, and so are states without life. Disappear() kills the
  // layers and then calls Die(), which tries again, so the second pass only reaches layers that
  // are still alive.
  if (state && state->Life > 0) LevelStore::Make<Killer>(*state, node, node.StayingBlock, silencely)->Pop();
}

}  // namespace

void PuzzleNodeInstance::DoDropOutStart(bool immediately) {
  _parentBoard->Parent()->PreNodeDropOut(this);
  PuzzleGameMain::GameStatistics()->OnNodeStartDropOut(this);
  // The view may run this later, when its animation allows it, so the piece is checked again
  // first.
  auto leave = [node = Ref(this)] {
    if (!node) return;
    // QuitBlock() finds the cell through StayingBlock, so the pointer can only be cleared
    // afterwards. From then on Coord() is Invalid, and the calls for the cell in Die() do nothing.
    node->QuitBlock();
    node->StayingBlock = nullptr;
  };
  if (immediately || !SceneNode)
    leave();
  else
    SceneNode->OnDropOutStart(leave);
}

void PuzzleNodeInstance::DoDropOutDone(bool immediately) {
  auto arrive = [node = Ref(this)] {
    if (!node) return;
    // The target and the statistics are told before Die(), while the piece is still intact.
    node->_parentBoard->Parent()->OnNodeDropOut(node.Get());
    PuzzleGameMain::GameStatistics()->OnNodeDropOutDone(node.Get());
    node->Die();
  };
  if (immediately || !SceneNode)
    arrive();
  else
    SceneNode->OnDropOutDone(arrive);
}

void PuzzleNodeInstance::Disappear() {
  _parentBoard->Parent()->PreNodeDropOut(this);
  _parentBoard->Parent()->OnNodeDropOut(this);
  // These calls pass false, so they must come before Die(), which kills the remaining layers with
  // silencely set to true.
  KillBlockStatus(false);
  KillNodeStatus(false);
  Die();
}

void PuzzleNodeInstance::Die() {
  _parentBoard->RemoveCurrentNodeType(Type);
  // The layers go before QuitBlock(), because their killers are given the cell as well as the
  // piece.
  KillBlockStatus(true);
  KillNodeStatus(true);
  // Unlock the piece first, because the state Locked can't change to Dead. Otherwise the board would wait for this
  // piece for ever.
  UnLock();
  if (FSM) FSM->DoDie();
  QuitBlock();
}

void PuzzleNodeInstance::Destroy(bool) {
  SceneNode = nullptr;
  _parentBoard->NodeHolder()->UnRegisterNode(*this);
  QuitBlock();
}

void PuzzleNodeInstance::QuitBlock() {
  // Die() and Destroy() both come here and StayingBlock stays set, so Leave() can be called more
  // than once for the same piece.
  if (StayingBlock) StayingBlock->Leave(this);
}

void PuzzleNodeInstance::KillBlockStatus(bool silencely) {
  if (!StayingBlock) return;
  IPoppable* drop = StayingBlock->PuzzleStatuses.Find(PopableElementType::WaterDrop2);
  KillLayer<PuzzlePopGroupBlockStateKiller>(drop, *this, silencely);
}

void PuzzleNodeInstance::KillNodeStatus(bool silencely) {
  for (IPoppable* layer : PuzzleStatuses) KillLayer<PuzzlePopGroupNodeStateKiller>(layer, *this, silencely);
}

// ---- Collectibles that leave their region.

void PuzzleNodeInstance::CheckDropCollectInfluenceDropOut() {
  if (Type != NodeType::DropCollect || !_parentBoard->CanSubLevelAddDropOut(*this)) return;
  _parentBoard->SublevelAddDropOut(*this);
  _parentBoard->Parent()->NotifyTargetAdded(GameTargetType::DropOut, -1);
}

void PuzzleNodeInstance::CheckDropOutFromSubLevel(PuzzleBlockInstance* fromBlock) {
  if (!fromBlock || _checkingDropOut) return;
  // A collectible that is already counted skips this step, but the pieces behind it are still
  // checked.
  if (Type == NodeType::DropCollect && _parentBoard->CanSubLevelAddDropOut(*this) && CountIfLeaving(*fromBlock)) return;
  _checkingDropOut = true;
  for (const DroppingPriority& entry : fromBlock->DropNodeFinder->DropInPriority()) {
    if (IsTeleport(entry.Dir())) continue;
    // Example: A lies at the exit, with B and then C behind it. A is counted because its next cell
    // is inactive, B because A is now counted, and then C because of B.
    if (PuzzleNodeInstance* behind = CollectibleIn(fromBlock->GetCoordNeighbour(entry.Dir())))
      behind->CheckDropOutFromSubLevel(behind->StayingBlock);
  }
  _checkingDropOut = false;
}

bool PuzzleNodeInstance::CountIfLeaving(PuzzleBlockInstance& fromBlock) {
  // The piece is already outside the active region. The result is false, so that the pieces behind
  // it are checked too.
  if (!fromBlock.IsActiveSceneBlock()) {
    CheckDropCollectInfluenceDropOut();
    return false;
  }
  if (fromBlock.DropOutPriority().empty()) return false;
  // The first entry is taken as the main way out, so the list has to be sorted by priority.
  const DroppingPriority& strongest = fromBlock.DropOutPriority().front();
  if (strongest.Priority() == DropPriorityType::Highest) {
    const PuzzleBlockInstance* next = fromBlock.GetDropLogicNeighbour(strongest.Dir());
    if (next && !next->IsActiveSceneBlock()) CheckDropCollectInfluenceDropOut();
    return true;
  }
  const PuzzleBlockInstance* next = fromBlock.GetCoordNeighbour(strongest.Dir());
  // Without a neighbour in this direction the piece isn't counted.
  if (next && (!next->IsActiveSceneBlock() || ArePiecesAheadCounted(fromBlock, strongest.Priority())))
    CheckDropCollectInfluenceDropOut();
  return false;
}

// True if the next cells on the way out of the region are empty, or contain only collectibles that have already been
// counted.
bool PuzzleNodeInstance::ArePiecesAheadCounted(PuzzleBlockInstance& fromBlock, DropPriorityType priority) const {
  return std::ranges::all_of(fromBlock.DropOutPriority(), [&](const DroppingPriority& entry) {
    const PuzzleBlockInstance* ahead = fromBlock.GetCoordNeighbour(entry.Dir());
    // Only ways out with the same priority as the main one matter. A cell there with any piece
    // other than a collectible makes the whole result false.
    if (entry.Priority() != priority || !ahead || !ahead->StayingNode) return true;
    return CollectibleIn(ahead) && !_parentBoard->CanSubLevelAddDropOut(*ahead->StayingNode);
  });
}
