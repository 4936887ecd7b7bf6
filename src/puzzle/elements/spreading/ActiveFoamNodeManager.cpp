#include "puzzle/elements/spreading/ActiveFoamNodeManager.h"

#include "puzzle/elements/nodes/PuzzleNodeFoam.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNodeFoam.h"

using Is = BlockListHelper;

namespace {
Is::BlockFilter NodeTypeFilter(NodeType type, bool orEmpty) {
  return Is::GetSpecificTypeNodeTypeBlock(type, NodeValue::None, orEmpty);
}

/// Returns the direction in which the foam has spread into this cell. If it comes from hard foam, also plays the
/// animation of the hard foam.
PuzzleDir AnimateAndGetSpreadDir(const PuzzleBlockInstance& block) {
  for (PuzzleDir dir : StraightDirs) {
    const PuzzleBlockInstance* source = block.GetCoordNeighbour(dir);
    if (!source || !source->CanSpreadFoam() || !block.CanMoveInDir(*source, dir)) continue;
    if (auto hard = source->StayingNode->SceneNode.As<GamePuzzleNodeHardFoam>()) hard->PlaySpreadAnim();
    return PuzzleDirUtility::GetOppositeDir(dir);
  }
  return PuzzleDir::Up;
}

/// Counts a piece that was covered by foam. Colour-changing balls (DiscolorBall) and the layers of a piece count for
/// their targets, because the level may not create new ones. Normal and special pieces don't count, because new ones
/// are created.
void CountSwallowedForTargets(PuzzleNodeInstance& node) {
  if (node.Type == NodeType::DiscolorBall) return node.Disappear();
  node.KillBlockStatus(false);
  node.KillNodeStatus(false);
}
}  // namespace

void ActiveFoamNodeManager::Init(const BlockList& blocks) {
  for (PuzzleBlockInstance* block : blocks)
    if (auto* foam = dynamic_cast<PuzzleNodeFoam*>(block->StayingNode.Get())) foam->InitWithoutAnim();
  ResetCurrentFoam(blocks);
}

void ActiveFoamNodeManager::ResetCurrentFoam(const BlockList& blocks) { InitCellCount(blocks, Is::FilterFoam); }

bool ActiveFoamNodeManager::UpdateInfo(const BlockList& blocks) {
  auto isShielded = [](PuzzleBlockInstance* block) {
    return block->IsWallPaperStayingBlock() || block->IsJigsawBoardBlock();
  };
  return _canSpread && RecountAndGetChange(blocks, Is::FilterFoam, isShielded) == 0;
}

PuzzleBlockInstance* ActiveFoamNodeManager::ChooseExpandPos(const BlockList& blocks) const {
  if (!_canSpread) return nullptr;
  BlockList resting = Is::GetBlocks(blocks, {Is::FilterActiveSceneBlock, Is::FilterIdleNodeBlock});
  BlockList sources = Is::GetBlocks(resting, {Is::FilterCanMatchBlock, Is::FilterFoam});
  BlockList beside =
      Is::GetBlocks(resting, {Is::FilterBareBlock, Is::FilterNoFoodBagBlock, Is::GetNeighbourBlockFilter(sources)});
  const std::vector<Is::BlockFilter> choices[] = {{NodeTypeFilter(NodeType::Normal, true), Is::FilterNoWaterDropBlock},
                                                  {NodeTypeFilter(NodeType::Normal, true)},
                                                  {NodeTypeFilter(NodeType::DiscolorBall, true)}};
  for (const auto& choice : choices)
    if (PuzzleBlockInstance* block = ChooseExpandPosForNormalBlock(Is::GetBlocks(beside, choice))) return block;
  return ChooseExpandPosForItemBlock(Is::GetBlocks(beside, {Is::FilterItemBlock}));
}

PuzzleBlockInstance* ActiveFoamNodeManager::ChooseExpandPosForNormalBlock(const BlockList& candidates) {
  return RandomOf(candidates);
}

PuzzleBlockInstance* ActiveFoamNodeManager::ChooseExpandPosForItemBlock(const BlockList& candidates) {
  for (NodeType item : {NodeType::Cross, NodeType::HV1, NodeType::Area3, NodeType::All})
    if (PuzzleBlockInstance* block = RandomOf(Is::GetBlocks(candidates, {NodeTypeFilter(item, false)}))) return block;
  return RandomOf(candidates);
}

void ActiveFoamNodeManager::ExpandFoam(PuzzleBlockInstance& target) {
  ++_cellCount;
  if (PuzzleNodeInstance* swallowed = target.StayingNode) {
    if (GamePuzzleNode* view = swallowed->SceneNode.Get()) view->SetDeadAnim({view, &GamePuzzleNode::DoFadeOut});
    CountSwallowedForTargets(*swallowed);
  }
  if (auto* foam = dynamic_cast<PuzzleNodeFoam*>(target.ExecuteKey(FOAM_KEY, true)))
    foam->PlayInitAnim(AnimateAndGetSpreadDir(target));
  PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(GameTargetType::Foam, 1);
}
