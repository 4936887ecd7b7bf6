#include "puzzle/model/pops/items/PuzzlePopGroupItemAll.h"

#include "framework/collections/SortAlgorithm.h"
#include "puzzle/elements/items/PuzzleItemNodeAll.h"
#include "puzzle/elements/planes/PlaneEventManager.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/items/PuzzlePopGroupColorManager.h"
#include "puzzle/model/shapes/PuzzlePatternGroup.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzlePopGroupItemAll::PuzzlePopGroupItemAll(PuzzleItemNodeAll& allNode, PuzzleBlockInstance* otherBlock,
                                             PuzzleBlockInstance& triggerBlock)
    : PuzzlePopGroup(&triggerBlock),
      _allNode(&allNode),
      _allBlock(allNode.StayingBlock),
      _otherNode(otherBlock ? otherBlock->StayingNode : nullptr),
      _otherBlock(otherBlock) {
  mInfo = PopBlockListInfo(1);
}

void PuzzlePopGroupItemAll::AssignMostCommonColour() {
  _reservedColour = PuzzlePopGroupColorManager::Instance()->GetAllColorMaxNodeValue(*_allBlock);
  if (_reservedColour != NodeValue::None) _allNode->Value = _reservedColour;
}

BlockList PuzzlePopGroupItemAll::GetPotentialPopBlocks() {
  PuzzlePatternGroup ofColour(*_allBlock, PopPattern::NodeColor, {}, {}, this, _allNode->Value, false);
  BlockList blocks = BlockListHelper::GetBlocks(
      ofColour.BlockList, {BlockListHelper::FilterActiveSceneBlock, BlockListHelper::FilterCanPopLockNode,
                           BlockListHelper::FilterCanMatchBlock});
  if (putOtherInPopList() && _otherNode) blocks.push_back(_otherBlock);
  return blocks;
}

BlockList PuzzlePopGroupItemAll::FilterPopList(const BlockList& blocks) {
  auto sameColour = [colour = _allNode->Value](PuzzleBlockInstance* block) {
    NodeType type = block->StayingNode->Type;
    return block->StayingNode->Value == colour &&
           (type == NodeType::Normal || type == NodeType::DiscolorBall || type == NodeType::JigsawPiece);
  };
  BlockList kept = BlockListHelper::GetBlocks(blocks, {BlockListHelper::FilterCanPopLockNode, sameColour});
  if (putOtherInPopList() && _otherNode && !std::ranges::count(kept, _otherBlock)) kept.push_back(_otherBlock);
  SortAlgorithm::Shuffle(kept);
  return kept;
}

void PuzzlePopGroupItemAll::PutSourceStateInPopMethod() {
  AddLayersToHit(_allNode, _allBlock);
  AddLayersToHit(_otherNode, _otherBlock);
}

void PuzzlePopGroupItemAll::StartPop() {
  RegisterPreparePopFunc({this, &PuzzlePopGroupItemAll::PreparePop});
  RegisterPreparePopFunc({this, &PuzzlePopGroupItemAll::StartRay});
  RegisterPopFunc({this, &PuzzlePopGroupItemAll::PopInternal});
  RegisterPostPopFunc({this, &PuzzlePopGroupItemAll::OnPopFinish});
  StartPopProcess();
}

void PuzzlePopGroupItemAll::PreparePop(Callback<void()> prepareFinishCB) {
  mInfo.SetMainPopListLock(true);
  if (_otherNode) _otherNode->Lock();
  if (_otherBlock) _otherBlock->Lock(true);
  _allBlock->Lock(true);
  _allNode->Lock();
  for (PuzzleNodeInstance* node : NodeList{_allNode, _otherNode})
    if (node)
      PuzzleGameMain::PuzzleScene()->PlaneEventMag()->CollectItem(node->Type, node->SceneNode->GetTransform(), true);
  _allNode->StartPrepare(prepareFinishCB);
}

void PuzzlePopGroupItemAll::StartRay(Callback<void()> prepareFinishCB) {
  mInfo.SetMainPopListLock(false);
  if (_otherNode && _otherNode->IsFSMLocked()) _otherNode->UnLock();
  // Filter the cells again, because other pops may have changed the board while the rainbow ball was spinning.
  BlockList blocks = FilterPopList(mInfo.GetMainPopList(0));
  mInfo.AssignMainPopList(0, blocks);
  blocks.push_back(_allBlock);
  mInfo.ExtraBlockList = ExtraPopListFinder::InitExtraPopList(blocks);
  mInfo.SetMainPopListLock(true);
  mInfo.LockNodeInPopList(true);
  _allNode->StartRaying(prepareFinishCB, mInfo.GetMainPopList(0));
}

void PuzzlePopGroupItemAll::OnPopFinish(Callback<void()> postFinishCB) {
  PuzzlePopGroupColorManager::Instance()->RemoveFromNodeValueList(_reservedColour);
  _allBlock->Lock(false);
  PopOneBlock(*_allBlock, true, true, true);
  if (_otherBlock) _otherBlock->Lock(false);
  mInfo.SetMainPopListLock(false);
  postFinishCB();
}
