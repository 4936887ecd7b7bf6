#include "puzzle/model/pops/PuzzlePopGroupSelf.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

PuzzlePopGroupSelf::PuzzlePopGroupSelf(PuzzleNodeInstance& trigger, bool forcePop, PuzzlePopGroup* source, float delay)
    : PuzzlePopGroup(trigger.StayingBlock), _triggerSouce(source), _forcePop(forcePop), _popDelay(delay) {
  // The base class sets mTrigger to the piece in the cell. For a large piece, that is only one of its parts. So set
  // mTrigger to the whole piece here.
  mTrigger = &trigger;
  if (source && source->TriggerBlock()) SourceCoord = source->TriggerBlock()->Coord;
  if (mTriggerBlock) mInfo.AddMainPopListItem(0, *mTriggerBlock);
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupSelf* PuzzlePopGroupSelf::CreateAndPop(PuzzleNodeInstance& trigger, bool forcePop, PuzzlePopGroup* source,
                                                     float delay) {
  auto* group = LevelStore::Make<PuzzlePopGroupSelf>(trigger, forcePop, source, delay);
  if (group->CanPop()) group->Pop();
  return group;
}

PuzzlePopGroupType PuzzlePopGroupSelf::GroupType() const { return PuzzlePopGroupType::PopSelf; }

bool PuzzlePopGroupSelf::CanPop() { return _forcePop || mTrigger->CanPop(EliminateType::SelfPop); }

bool PuzzlePopGroupSelf::IsForcePop() const { return _forcePop; }

NodeType PuzzlePopGroupSelf::GetSourceTriggerType() const {
  return _triggerSouce && _triggerSouce->Trigger() ? _triggerSouce->Trigger()->Type : NodeType::None;
}

PuzzlePoppingMethod PuzzlePopGroupSelf::CreatePoppingMethod() {
  return CreateTriggerHit(EliminateType::SelfPop, _triggerSouce ? _triggerSouce->PopMethod().Damage() : NORMAL_DAMAGE);
}

void PuzzlePopGroupSelf::PutSourceStateInPopMethod() {
  AddLayersToHit(mTrigger, mTriggerBlock);
  if (_triggerSouce) CopyPopMethodStatuses(_triggerSouce->PopMethod());
}

void PuzzlePopGroupSelf::StartPop() {
  PreparePopFunc lock(this, &PuzzlePopGroupSelf::Lock), wait(this, &PuzzlePopGroupSelf::WaitPopDelay);
  // A forced pop locks the piece before the delay; other pops lock it after the delay.
  RegisterPreparePopFunc(_forcePop ? lock : wait);
  RegisterPreparePopFunc(_forcePop ? wait : lock);
  RegisterPopFunc({this, &PuzzlePopGroupSelf::PopInternal});
  StartPopProcess();
}

void PuzzlePopGroupSelf::WaitPopDelay(Callback<void()> done) {
  FrameLogicTimer::Instance()->StartTimer(_popDelay, done);
}

void PuzzlePopGroupSelf::Lock(Callback<void()> done) {
  mInfo.SetMainPopListLock(true);
  mInfo.LockNodeInPopList(false);
  done();
}

void PuzzlePopGroupSelf::PopInternal(const ::PopBlockList& list, Callback<void()> done) {
  list.SetLock(false);
  PopBlockList(list, true, true);
  done();
}
