#include "puzzle/model/pops/items/PuzzlePopGroupFakeMerge.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzlePopGroupFakeMerge::PuzzlePopGroupFakeMerge(PuzzleBlockInstance& triggerBlock, const BlockList& blocks,
                                                 NodeType itemType)
    : PuzzlePopGroup(&triggerBlock) {
  mPoppingMethod = CreatePoppingMethod();
  mInfo = PopBlockListInfo(1);
  mInfo.ExtraBlockList = ExtraPopListFinder::InitExtraPopList(blocks);
  mInfo.NodeChangeList.push_back(
      PopListFinderUtils::GenerateNodeChangeKey(triggerBlock, blocks, itemType, mPoppingMethod.Value, true, true));
}

PuzzlePopGroupType PuzzlePopGroupFakeMerge::GroupType() const { return PuzzlePopGroupType::FakePop; }

PuzzlePoppingMethod PuzzlePopGroupFakeMerge::CreatePoppingMethod() {
  return CreateTriggerHit(EliminateType::PlayerClick);
}

void PuzzlePopGroupFakeMerge::StartPop() {
  for (const NodeKey& key : mInfo.NodeChangeList) {
    PuzzleBlockInstance& block = *key.ExecuteBlock;
    // If the old piece in this cell has popped, its own pop counts it for its target. Remove the piece here, because
    // ExecuteKey() would count it a second time.
    if (block.StayingNode && block.StayingNode->HitPoint() <= 0) block.Leave();
    if (PuzzleNodeInstance* item = block.ExecuteKey(key, false)) item->SceneNode->ShowAsMerge();
  }
}
