#include "puzzle/model/pops/items/PuzzlePopGroupAllChanger.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzlePopGroupAllChanger::PuzzlePopGroupAllChanger(PuzzleItemNodeAll& allNode, PuzzleBlockInstance& itemNodeBlock,
                                                   PuzzleBlockInstance& triggerBlock)
    : PuzzlePopGroupItemAll(allNode, &itemNodeBlock, triggerBlock) {
  // Create the hit before AssignMostCommonColour() gives the rainbow ball a colour, because the hit must not have this
  // colour.
  mPoppingMethod = CreatePoppingMethod();
  AssignMostCommonColour();
  mInfo.AssignMainPopList(0, GetPotentialPopBlocks());
}

PuzzlePopGroupType PuzzlePopGroupAllChanger::GroupType() const { return PuzzlePopGroupType::ItemAllChanger; }

bool PuzzlePopGroupAllChanger::CanPop() { return true; }

PuzzlePoppingMethod PuzzlePopGroupAllChanger::CreatePoppingMethod() { return CreateTriggerHit(EliminateType::Item); }

bool PuzzlePopGroupAllChanger::putOtherInPopList() const { return false; }

NodeType PuzzlePopGroupAllChanger::GetChangeToTypeTemplate(PuzzleNodeInstance& itemNode) {
  return NodeTypeHelper::NodeTypeEqual(NodeType::HV1, itemNode.Type) ? NodeType::HV1 : itemNode.Type;
}

void PuzzlePopGroupAllChanger::PreparePop(Callback<void()> prepareFinishCB) {
  PuzzlePopGroupItemAll::PreparePop(prepareFinishCB);
  if (!_otherNode) return;
  _allNode->SetChangeTo(GetChangeToTypeTemplate(*_otherNode));
  _otherNode->UnLock();
  _otherNode->Disappear();
  PopOneBlock(*_otherBlock, false, true);
}

void PuzzlePopGroupAllChanger::PopInternal(const ::PopBlockList& list, Callback<void()> postFinishCB) {
  BlockList blocks = list.DirectPopList;
  SortStable(blocks, [](PuzzleBlockInstance* a, PuzzleBlockInstance* b) { return a->Coord.y > b->Coord.y; });
  float delay = EliminateConfiguration::Instance()->ItemAllEffectProperty.PopDelay;
  int turn = 0;
  for (PuzzleBlockInstance* block : blocks)
    FrameLogicTimer::Instance()->StartTimer(++turn * delay, [this, block] { PopChangedPiece(*block); });
  postFinishCB();
}

void PuzzlePopGroupAllChanger::PopChangedPiece(PuzzleBlockInstance& block) {
  if (PopOneBlock(block, true, true).popResult != PopResult::NotPop) return;
  if (block.StayingNode) block.StayingNode->SceneNode->DestroyItemAllReadyEff();
}
