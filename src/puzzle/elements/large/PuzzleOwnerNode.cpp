#include "puzzle/elements/large/PuzzleOwnerNode.h"

#include "puzzle/elements/large/PuzzlePartNode.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleOwnerNode::PuzzleOwnerNode(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks)
    : PuzzleNodeInstance(key, block) {
  _hitPoint = 0;
  for (const PuzzleBlockInstance* cell : subBlocks) {
    auto* part = dynamic_cast<PuzzlePartNode*>(cell->StayingNode.Get());
    if (!part) continue;
    mSubNodes.push_back(part);
    _hitPoint += part->GetSubHitPoint();
    part->SetOwner(*this);
  }
}

void PuzzleOwnerNode::CreateOwnersOfParts(const BlockList& blocks, NodeType partType, NodeType ownerType) {
  Table<int, BlockList> groups;
  for (PuzzleBlockInstance* block : blocks)
    if (block->StayingNode && block->StayingNode->Type == partType) groups[block->PresetGroupID].push_back(block);

  NodeKey key(ownerType, NodeValue::None);
  for (auto [id, cells] : groups) {
    PuzzleBlockInstance& anchor = *cells.front();
    auto& owner = dynamic_cast<PuzzleOwnerNode&>(*NodeFactory::CreateNodeInstance(key, anchor, cells));
    owner.SetStayingBlock(anchor);
    Ref<GamePuzzleNode> view = anchor.SceneBlock->CreateGameNode(owner, key);
    owner.AdjustGameNodePosition();
    view->SetRow();
  }
}

void PuzzleOwnerNode::SetStayingBlock(PuzzleBlockInstance& block) { StayingBlock = &block; }

void PuzzleOwnerNode::AdjustGameNodePosition() { SceneNode->AdjustGameNodePosition(mSubNodes); }

void PuzzleOwnerNode::OnHpChange(PuzzlePoppingMethod& popMethod) {
  PopMethod = &popMethod;
  if (HitPoint() == 0) {
    FSM->DoPop();
    OnHitPointsUsedUp();
  }
  PopScene(popMethod);
}

void PuzzleOwnerNode::OnHitPointsUsedUp() {}

bool PuzzleOwnerNode::AnchorCellAllowsPop(const PuzzlePoppingMethod& popMethod) const {
  return StayingBlock && StayingBlock->LastPopInfo.CanPop(popMethod, *this);
}

bool PuzzleOwnerNode::CanPop(const PuzzlePoppingMethod& popMethod, bool) const {
  int group = popMethod.PoppingGroup->ID();
  return std::exchange(_lastClickTesselPopGroupId, group) != group && AnchorCellAllowsPop(popMethod);
}

void PuzzleOwnerNode::Die() {
  for (PuzzleNodeInstance* part : mSubNodes) {
    // Unlock the part, which a blast may have locked. A locked part can't die, and nothing would unlock it later.
    part->UnLock();
    if (part->IsInState(NodeStateId::Unlocked)) part->DoIdle();
    part->FSM->DoDropOut();
    part->Die();
  }
  PuzzleNodeInstance::Die();
}

// ---- Snowman.

PuzzleNodeSnowMan::PuzzleNodeSnowMan(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks)
    : PuzzleOwnerNode(key, block, subBlocks) {}

bool PuzzleNodeSnowMan::CanPop(const PuzzlePoppingMethod& popMethod, bool bSkipInfoCheck) const {
  bool isMatch = popMethod.PoppingGroup->GroupType() == PuzzlePopGroupType::ClickTessel;
  return isMatch ? PuzzleOwnerNode::CanPop(popMethod, bSkipInfoCheck) : AnchorCellAllowsPop(popMethod);
}

// ---- Boulder.

PuzzleNodeBoulder::PuzzleNodeBoulder(const NodeKey& key, PuzzleBlockInstance& block, const BlockList& subBlocks)
    : PuzzleOwnerNode(key, block, subBlocks) {
  if (!mSubNodes.empty()) _hitPoint = static_cast<PuzzlePartNode*>(mSubNodes.front())->GetSubHitPoint();
}

void PuzzleNodeBoulder::AdjustGameNodePosition() {}

void PuzzleNodeBoulder::Die() {
  PuzzleSceneInstance& scene = *_parentBoard->Parent();
  scene.PreNodeDropOut(this);
  PuzzleGameMain::GameStatistics()->OnNodeStartDropOut(this);
  scene.NotifyTargetAdded(GameTargetType::Boulder, -1);
  scene.OnNodeDropOut(this);
  PuzzleGameMain::GameStatistics()->OnNodeDropOutDone(this);
  PuzzleOwnerNode::Die();
}
