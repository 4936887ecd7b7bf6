#include "puzzle/model/pops/items/PuzzlePopGroupColorManager.h"

#include "framework/collections/SortAlgorithm.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

void PuzzlePopGroupColorManager::Reset() {
  _popingValues.fill(false);
  _nodeCounts.assign(Colours, 0);
}

void PuzzlePopGroupColorManager::FreshNodeLists(PuzzleBlockInstance& block) {
  _nodeCounts.assign(Colours, 0);
  for (PuzzleBlockInstance* plain : block.ParentBoard()->GetActiveNormalBlocks()) {
    int colour = static_cast<int>(plain->StayingNode->Value);
    if (colour >= 0 && colour < Colours && !_popingValues[colour]) ++_nodeCounts[colour];
  }
}

NodeValue PuzzlePopGroupColorManager::GetAllColorMaxNodeValue(PuzzleBlockInstance& block) {
  FreshNodeLists(block);
  auto most = std::ranges::max_element(_nodeCounts);
  return Accept(*most) ? ReserveColour(most - _nodeCounts.begin()) : NodeValue::None;
}

NodeValue PuzzlePopGroupColorManager::GetAllColorRandNodeValue(PuzzleBlockInstance& block) {
  FreshNodeLists(block);
  int colour = SortAlgorithm::RandAccept(_nodeCounts, Accept);
  return colour >= 0 ? ReserveColour(colour) : NodeValue::None;
}

void PuzzlePopGroupColorManager::RemoveFromNodeValueList(NodeValue value) {
  if (value > NodeValue::None && value < NodeValue::Count) _popingValues[static_cast<int>(value)] = false;
}

bool PuzzlePopGroupColorManager::Accept(int count) { return count > 0; }

NodeValue PuzzlePopGroupColorManager::ReserveColour(int colour) {
  _popingValues.at(colour) = true;
  return static_cast<NodeValue>(colour);
}
