#include "puzzle/play/records/PuzzleBoardCheck.h"

#include "engine/files/text/Text.h"
#include "puzzle/elements/large/PuzzleOwnerNode.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

/// True if a piece from a neighbouring cell can fall into this one. Ignores generators, because they may have no pieces
/// left.
bool CanBeFilled(const PuzzleBlockInstance& block) {
  return std::ranges::any_of(block.DropNodeFinder->DropInPriority(), [&](const DroppingPriority& entry) {
    auto [source, dir, isTelePot] = block.GetDropNeighbourBlock(entry.Dir());
    return source && source->StayingNode && block.CanDropFrom(source, entry.Priority()) &&
           block.CanMoveInDir(*source, dir) && block.CanPassBlock(*source->StayingNode, dir);
  });
}

const char* FaultOf(PuzzleBlockInstance& block) {
  PuzzleNodeInstance* node = block.StayingNode;
  if (block.IsLocked()) return "stays locked";
  if (!node) return CanBeFilled(block) ? "is empty, though a piece could fall into it" : nullptr;
  if (node->StayingBlock != &block) return "holds a piece that stands elsewhere";
  if (node->IsInState(NodeStateId::Dead)) return "holds a dead piece";
  return PuzzlePopGroupChanger::Instance()->HasGroup(block, true) ? "is part of a ready match" : nullptr;
}

bool IsMissingFromBoard(const PuzzleNodeInstance& node) {
  if (auto* owner = dynamic_cast<const PuzzleOwnerNode*>(&node))  // a large piece: its cells contain its parts instead
    return node.IsInState(NodeStateId::Idle) &&
           std::ranges::any_of(owner->SubNodes(), [](const PuzzleNodeInstance* part) { return !part->SceneNode; });
  const PuzzleBlockInstance* block = node.StayingBlock;
  return node.IsInState(NodeStateId::Idle) && !(block && (block->Generating || block->StayingNode == &node));
}

}  // namespace

std::string PuzzleBoardCheck::DescribeFaults() {
  PuzzleSceneInstance& scene = *PuzzleGameMain::PuzzleScene();
  PuzzleBoard& board = *scene.CurrentBoard();
  std::string faults;
  for (PuzzleBlockInstance* block : board.ActiveBlocks())
    if (const char* fault = block->IsSceneBlock() ? FaultOf(*block) : nullptr)
      faults += Format("cell [{0},{1}] {2}\n", block->Coord.x, block->Coord.y, fault);
  for (PuzzleNodeInstance* node : board.NodeHolder()->Nodes())
    if (IsMissingFromBoard(*node)) faults += Format("a resting {0} stands in no cell\n", ToText(node->Type));
  for (const auto& target : scene.GetTargets())
    if (target.Count < 0) faults += Format("the target {0} counts {1}\n", ToText(target.Type), target.Count);
  return faults;
}
