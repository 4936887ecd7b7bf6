#include "puzzle/model/pops/items/PuzzlePopGroupAllColor.h"

#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/items/PuzzlePopGroupFakeMerge.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

PuzzlePopGroupAllColor::PuzzlePopGroupAllColor(PuzzleItemNodeAll& allNode, PuzzleBlockInstance* otherBlock)
    : PuzzlePopGroupItemAll(allNode, otherBlock, *allNode.StayingBlock) {
  if (_otherNode)
    allNode.Value = _otherNode->Value;
  else
    AssignMostCommonColour();
  mInfo.AssignMainPopList(0, GetPotentialPopBlocks());

  NodeType itemType;
  BlockList shape = PuzzlePopGroupChanger::Instance()->MakeGroup(otherBlock, itemType, true);
  if (itemType != NodeType::None) {
    _finalFakeMerge = LevelStore::Make<PuzzlePopGroupFakeMerge>(*otherBlock, shape, itemType);
    _finalFakeMerge->SetID(ID());
  }
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupType PuzzlePopGroupAllColor::GroupType() const { return PuzzlePopGroupType::ItemAllColor; }

bool PuzzlePopGroupAllColor::CanPop() { return !_otherNode || _otherNode->IsNormalNode(); }

PuzzlePoppingMethod PuzzlePopGroupAllColor::CreatePoppingMethod() { return CreateTriggerHit(EliminateType::SelfPop); }

bool PuzzlePopGroupAllColor::putOtherInPopList() const { return true; }

void PuzzlePopGroupAllColor::PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) {
  PopBlockList(list, true, true);
  postFinishCB();
}

void PuzzlePopGroupAllColor::OnPopFinish(Callback<void()> postFinishCB) {
  if (_finalFakeMerge) _finalFakeMerge->Pop();
  PuzzlePopGroupItemAll::OnPopFinish(postFinishCB);
}
