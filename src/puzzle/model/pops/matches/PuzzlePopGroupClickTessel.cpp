#include "puzzle/model/pops/matches/PuzzlePopGroupClickTessel.h"

#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/matches/PuzzlePopGroupClickTesselMerge.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

PuzzlePopGroupClickTessel::PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger)
    : PuzzlePopGroup(trigger.StayingBlock) {
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupClickTessel::PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock)
    : PuzzlePopGroupClickTessel(trigger) {
  NodeType itemType;
  BlockList blocks = PuzzlePopGroupChanger::Instance()->MakeGroup(mTriggerBlock, itemType, true, &mPoppingMethod);
  if (mTrigger) Init(trigger, dstBlock, std::move(blocks), itemType);
}

void PuzzlePopGroupClickTessel::Init(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock, BlockList blocks,
                                     NodeType itemType) {
  PuzzleBlockInstance& block = *trigger.StayingBlock;
  if (trigger.IsItemNode())
    _popGroupInternal = LevelStore::Make<PuzzlePopGroupClickTesselItem>(block, dstBlock);
  else if (blocks.empty())
    return;
  else if (itemType != NodeType::None && CanChangeKey(block))
    _popGroupInternal = LevelStore::Make<PuzzlePopGroupClickTesselMerge>(block, dstBlock, std::move(blocks), itemType);
  else
    _popGroupInternal = LevelStore::Make<PuzzlePopGroupClickTesselNormal>(block, dstBlock, std::move(blocks));
  _popGroupInternal->CollectPopBlockListInfo();
}

bool PuzzlePopGroupClickTessel::CanChangeKey(PuzzleBlockInstance& block) {
  return block.CanAllStatusChangeKey() && block.StayingNode && block.StayingNode->CanAllStatusChangeKey();
}

PuzzlePopGroupType PuzzlePopGroupClickTessel::GroupType() const { return PuzzlePopGroupType::ClickTessel; }

bool PuzzlePopGroupClickTessel::CanPop() { return _popGroupInternal && _popGroupInternal->CanPop(); }

bool PuzzlePopGroupClickTessel::CanPopLater() const { return _popGroupInternal && _popGroupInternal->CanPopLater(); }

bool PuzzlePopGroupClickTessel::IsMergeToItem() const {
  return _popGroupInternal && _popGroupInternal->IsMergeToItem();
}

void PuzzlePopGroupClickTessel::PutSourceStateInPopMethod() {
  if (_popGroupInternal) _popGroupInternal->Put();
}

PuzzlePoppingMethod PuzzlePopGroupClickTessel::CreatePoppingMethod() {
  return CreateTriggerHit(EliminateType::PlayerClick);
}

void PuzzlePopGroupClickTessel::StartPop() {
  if (_popGroupInternal) _popGroupInternal->Pop();
}
