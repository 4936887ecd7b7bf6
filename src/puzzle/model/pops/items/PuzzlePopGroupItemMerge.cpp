#include "puzzle/model/pops/items/PuzzlePopGroupItemMerge.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

PuzzlePopGroupItemMerge::PuzzlePopGroupItemMerge(PuzzleNodeInstance& item1, PuzzleNodeInstance& item2)
    : PuzzlePopGroup(item1.StayingBlock), _item1(&item1), _item2(&item2) {
  mPoppingMethod = CreatePoppingMethod();
  BlockList blocks{item1.StayingBlock, item2.StayingBlock};
  mInfo = PopBlockListInfo(1);
  mInfo.AssignMainPopList(0, blocks);
  NodeType merged = NodeTypeUtils::TryMergeToItem(item1, {&item1, &item2});
  mInfo.NodeChangeList.push_back(
      PopListFinderUtils::GenerateNodeChangeKey(*item2.StayingBlock, blocks, merged, NodeValue::None, true, true));
}

PuzzlePopGroupType PuzzlePopGroupItemMerge::GroupType() const { return PuzzlePopGroupType::ItemMerge; }

bool PuzzlePopGroupItemMerge::CanPop() { return !_item1->IsFSMLocked() && !_item2->IsFSMLocked(); }

PuzzlePoppingMethod PuzzlePopGroupItemMerge::CreatePoppingMethod() { return CreateTriggerHit(EliminateType::Item); }

void PuzzlePopGroupItemMerge::StartPop() {
  RegisterPopFunc({this, &PuzzlePopGroupItemMerge::PopOneStep});
  StartPopProcess();
}

void PuzzlePopGroupItemMerge::PopOneStep(const ::PopBlockList& list, Callback<void()> done) {
  for (PuzzleBlockInstance* block : list.DirectPopList) {
    if (block->StayingNode) block->StayingNode->Disappear();
    if (block != mTriggerBlock) PopOneBlock(*block, false, true);
  }
  for (const NodeKey& key : mInfo.NodeChangeList) {
    PuzzleNodeInstance* merged = key.ExecuteBlock->ExecuteKey(key, false);
    if (!merged) continue;
    merged->PopSelf(mPoppingMethod, nullptr, true);
    merged->PopScene(mPoppingMethod);
  }
  done();
}
