/*
 * Keeps the list of pieces that are updated and drawn in each step, and answers questions about
 * it. New and leaving pieces wait in two pending lists until the next Update(), so the main list
 * doesn't change while the pieces are being updated. Queries that read the main list therefore
 * don't see a piece registered since the last Update(). The foam manager is created together with
 * the holder, but needs InitNodeView() before it knows the cells.
 */
#include "puzzle/model/nodes/PuzzleNodeHolder.h"

#include "framework/MarlowEventManager.h"
#include "puzzle/elements/large/PopCornManager.h"
#include "puzzle/elements/large/PuzzleSnowManGenerator.h"
#include "puzzle/elements/spreading/ActiveFoamNodeManager.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

using MarlowFramework::MarlowEventManager;

PuzzleNodeHolder::PuzzleNodeHolder() : _foamManager(LevelStore::Make<ActiveFoamNodeManager>()) {}

void PuzzleNodeHolder::RegisterNode(PuzzleNodeInstance& node) { _pendingAddList.push_back(&node); }

void PuzzleNodeHolder::UnRegisterNode(PuzzleNodeInstance& node) {
  // A piece that is still waiting to be added never reached _nodes, so dropping it from the
  // pending list is enough. Otherwise it stays in _nodes until the next Update().
  if (std::erase(_pendingAddList, &node) == 0) _pendingRemoveList.push_back(&node);
}

void PuzzleNodeHolder::Update(float) {
  _nodes.insert(_nodes.end(), _pendingAddList.begin(), _pendingAddList.end());
  _pendingAddList.clear();
  // Removal comes before the loop below, so a piece that was unregistered since the last step
  // isn't updated again.
  for (PuzzleNodeInstance* gone : _pendingRemoveList) std::erase(_nodes, gone);
  _pendingRemoveList.clear();
  for (PuzzleNodeInstance* node : _nodes) node->Update();
}

void PuzzleNodeHolder::InterpolateFalls(float undrawnShare) {
  for (PuzzleNodeInstance* node : _nodes)
    if (node->FSM) node->FSM->InterpolateFall(undrawnShare);
}

void PuzzleNodeHolder::Start() { MarlowEventManager::Listen(this, &PuzzleNodeHolder::OnCollectCountIncrease); }

void PuzzleNodeHolder::Destroy() { MarlowEventManager::StopListening(this, &PuzzleNodeHolder::OnCollectCountIncrease); }

void PuzzleNodeHolder::OnCollectCountIncrease(const GeneralCollectCountIncreaseEvent& e) {
  if (e.triggerNode && e.triggerNode->SceneNode) e.triggerNode->SceneNode->PlayCollectFX = e.currentCollectCount;
}

void PuzzleNodeHolder::InitNodeView(PuzzleBoard& board) {
  // Before the first Update(), the pieces of a new board are still in _pendingAddList, so both
  // lists are needed.
  for (const NodeList* list : {&_nodes, &_pendingAddList})
    for (const PuzzleNodeInstance* node : *list)
      if (node->SceneNode) board.BoardView->SetNodeToNodeLayer(*node->SceneNode);
  _foamManager->Init(board.Blocks());
  PuzzleSnowManGenerator::GenerateSnowMan(board.Blocks());
  board.PCornManager()->GeneratePopCorn(board.Blocks());
}

bool PuzzleNodeHolder::CheckExpand(PuzzleBoard& board) { return _foamManager->UpdateInfo(board.Blocks()); }

void PuzzleNodeHolder::UpdateExpanding(PuzzleBoard& board) {
  // Nothing happens if the foam manager finds no cell to spread into.
  if (PuzzleBlockInstance* block = _foamManager->ChooseExpandPos(board.Blocks())) _foamManager->ExpandFoam(*block);
}

std::vector<NodeValue> PuzzleNodeHolder::GetActiveNodeValues() const {
  std::vector<NodeValue> colours;
  for (const PuzzleNodeInstance* node : _nodes)
    if (node->IsNormalNode() && !std::ranges::count(colours, node->Value)) colours.push_back(node->Value);
  return colours;
}

const std::vector<Ref<GamePuzzleNode>>& PuzzleNodeHolder::GetActiveNodeItemAll() const {
  // The returned reference is to this shared list, so the next call overwrites what an earlier
  // caller still holds.
  auto& views = _itemAlls;
  views.clear();
  for (const PuzzleNodeInstance* node : _nodes)
    if (node->Type == NodeType::All && node->SceneNode) views.push_back(node->SceneNode);
  return views;
}

NodeList PuzzleNodeHolder::GetActiveNormalNode(const PuzzleBoard& board) const {
  using Is = BlockListHelper;
  NodeList nodes;
  // Starts from the cells and not from _nodes, which gives the order of the cells and doesn't
  // depend on the pending lists.
  for (auto* block : Is::GetBlocks(board.GetActiveNormalBlocks(), {Is::FilterIdleNodeBlock, Is::FilterBareBlock}))
    nodes.push_back(block->StayingNode);
  return nodes;
}
