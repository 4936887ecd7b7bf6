#include "puzzle/model/pops/matches/PuzzlePopGroupClickTesselExecutor.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

PuzzlePopGroupClickTesselExecutor::PuzzlePopGroupClickTesselExecutor(PuzzleBlockInstance& triggerBlock,
                                                                     PuzzleBlockInstance& dstBlock)
    : PuzzlePopGroup(&triggerBlock), mDstBlock(&dstBlock) {
  mPoppingMethod = CreatePoppingMethod();
  mPoppingMethod.switchFromNode = dstBlock.StayingNode;
  if (IsItemTrigger()) dstPopingStatus = dstBlock.PuzzleStatuses;
}

PuzzlePopGroupType PuzzlePopGroupClickTesselExecutor::GroupType() const { return PuzzlePopGroupType::ClickTessel; }

bool PuzzlePopGroupClickTesselExecutor::CanPop() { return mInfo.CanPop(mPoppingMethod); }

bool PuzzlePopGroupClickTesselExecutor::CanPopLater() const { return mInfo.HasElement(); }

bool PuzzlePopGroupClickTesselExecutor::IsItemTrigger() const { return mTrigger && mTrigger->IsItemNode(); }

void PuzzlePopGroupClickTesselExecutor::Put() { PutSourceStateInPopMethod(); }

void PuzzlePopGroupClickTesselExecutor::PutSourceStateInPopMethod() {
  PuzzlePopGroup::PutSourceStateInPopMethod();
  if (!IsItemTrigger()) return;
  mPoppingMethod.AddStatuses(dstPopingStatus);
  mPoppingMethod.switchFromNode = mDstBlock->StayingNode;
}

PuzzlePoppingMethod PuzzlePopGroupClickTesselExecutor::CreatePoppingMethod() {
  return CreateTriggerHit(IsItemTrigger() ? EliminateType::Item : EliminateType::PlayerClick);
}

void PuzzlePopGroupClickTesselExecutor::PrepareOneStepPop(const BlockList& blocks) {
  mInfo = PopBlockListInfo(1);
  mInfo.AssignMainPopList(0, blocks);
  mInfo.ExtraBlockList = ExtraPopListFinder::InitExtraPopList(blocks);
}

void PuzzlePopGroupClickTesselExecutor::StartPop() {
  RegisterPopFunc({this, &PuzzlePopGroupClickTesselExecutor::PopInternal});
  StartPopProcess();
}

void PuzzlePopGroupClickTesselExecutor::PopInternal(const ::PopBlockList& list, Callback<void()> done) {
  PopBlockList(list, true, true);
  done();
}

PuzzlePopGroupClickTesselItem::PuzzlePopGroupClickTesselItem(PuzzleBlockInstance& triggerBlock,
                                                             PuzzleBlockInstance& dstBlock)
    : PuzzlePopGroupClickTesselExecutor(triggerBlock, dstBlock) {}

void PuzzlePopGroupClickTesselItem::CollectPopBlockListInfo() { PrepareOneStepPop({mTriggerBlock}); }

PuzzlePopGroupClickTesselNormal::PuzzlePopGroupClickTesselNormal(PuzzleBlockInstance& triggerBlock,
                                                                 PuzzleBlockInstance& dstBlock, BlockList blocks)
    : PuzzlePopGroupClickTesselExecutor(triggerBlock, dstBlock), _popBlockList(std::move(blocks)) {}

void PuzzlePopGroupClickTesselNormal::CollectPopBlockListInfo() { PrepareOneStepPop(_popBlockList); }
