#include "puzzle/model/pops/items/PuzzlePopGroupPlane.h"

#include "puzzle/elements/planes/PlaneEventManager.h"
#include "puzzle/elements/planes/PlaneUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupItem.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/items/GamePlane.h"
#include "puzzle/view/items/GamePuzzleNodeItemArea.h"

namespace {

bool IsBombBlast(PuzzlePopGroup* group) {
  auto* item = dynamic_cast<PuzzlePopGroupItem*>(group);
  return item && item->pattern == PopPattern::Area;
}

}  // namespace

PuzzlePopGroupPlane::PuzzlePopGroupPlane(PuzzleNodeInstance& item, PuzzleBlockInstance& itemBlock,
                                         PuzzleBlockInstance& targetBlock, const PuzzlePoppingMethod& origin)
    : PuzzlePopGroup(&itemBlock), _targetBlock(&targetBlock) {
  mTrigger = &item;
  mPoppingMethod = CreatePoppingMethod();
  CopyPopMethodStatuses(origin);
  mInfo.AddMainPopListItem(0, targetBlock);
}

PuzzlePopGroupPlane::PuzzlePopGroupPlane(PuzzleNodeInstance& item, PuzzleBlockInstance& targetBlock,
                                         const PuzzlePoppingMethod& origin)
    : PuzzlePopGroupPlane(item, *item.StayingBlock, targetBlock, origin) {}

PuzzlePopGroupType PuzzlePopGroupPlane::GroupType() const { return PuzzlePopGroupType::Plane; }

bool PuzzlePopGroupPlane::CanPop() { return true; }

void PuzzlePopGroupPlane::SetDirectionIndex(int index, int count) {
  _index = index;
  _directionCount = count;
}

void PuzzlePopGroupPlane::AddCarryPopGroup(PuzzlePopGroup& group) { _carryingPopGroups.push_back(&group); }

PuzzlePoppingMethod PuzzlePopGroupPlane::CreatePoppingMethod() { return CreatePlainHit(EliminateType::Item); }

void PuzzlePopGroupPlane::StartPop() {
  _gamePlane = GamePlane::CreatePlane(mTriggerBlock->SceneBlock->GetTransform()->Position());
  _gamePlane->Setup(_index, _directionCount);
  RegisterPreparePopFunc({this, &PuzzlePopGroupPlane::PreparePop});
  RegisterPopFunc({this, &PuzzlePopGroupPlane::PopPlane});
  RegisterPostPopFunc({this, &PuzzlePopGroupPlane::PostPop});
  StartPopProcess();
}

void PuzzlePopGroupPlane::PreparePop(Callback<void()> done) {
  PlaneUtility::AddTargetingBlock(*_targetBlock);
  _gamePlane->MarkTargetHint(*_targetBlock);
  _targetBlock->Lock(true);
  _gamePlane->StartFly(*_targetBlock, [this, done] {
    _targetBlock->Lock(false);
    done();
  });
}

void PuzzlePopGroupPlane::PopPlane(const ::PopBlockList& list, Callback<void()> done) {
  PopBlockList(list, false, true);
  done();
}

void PuzzlePopGroupPlane::PostPop(Callback<void()> done) {
  if (_gamePlane) _gamePlane->PlayPopEffect();
  PlaneUtility::RemoveTargetingBlock(*_targetBlock);
  if (!_carryingPopGroups.empty()) {
    NodeType load = IsBombBlast(_carryingPopGroups.front()) ? NodeType::Area3 : NodeType::H1;
    PuzzleGameMain::PuzzleScene()->PlaneEventMag()->CollectItem(load, _targetBlock->SceneBlock->GetTransform(), false);
  }
  for (PuzzlePopGroup* group : _carryingPopGroups) {
    // Give the carried group the ID of the plane's group. The plane has already hit the target, and groups with the
    // same ID can't hit a cell twice.
    group->SetID(ID());
    group->SetTriggerPopingMethod(&mPoppingMethod);
    if (group->CanPop()) group->Pop();
    if (IsBombBlast(group)) GamePuzzleNodeItemArea::ShowDroppedBomb(*_targetBlock);
  }
  done();
}
