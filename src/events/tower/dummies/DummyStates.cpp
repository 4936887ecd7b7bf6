/*
 * Turns a resident's states into calls on DummyBase. The state objects keep nothing between calls,
 * so timers, tweens and the talk itself live in the resident that is passed in. OnEnter() starts a
 * state's work, OnState() polls where an end time has to be watched, and GetNextState() names the
 * successor. Idling, walking and talking draw it by weight, while fading out leads through the
 * hidden state to fading in.
 */
#include "events/tower/dummies/DummyStates.h"

#include "events/tower/dummies/DummyBase.h"
#include "events/tower/dummies/DummyUtil.h"

// GetNextState() returns these by reference and DummyBase keeps a pointer to the current one, so
// they need static storage.
const DummyStateNull DummyStateNull::Ins;
const DummyStateIdle DummyStateIdle::Ins;
const DummyStateIdl2 DummyStateIdl2::Ins;
const DummyStateWalk DummyStateWalk::Ins;
const DummyStateTalk DummyStateTalk::Ins;
const DummyStateHit1 DummyStateHit1::Ins;
const DummyStateFadeOut DummyStateFadeOut::Ins;
const DummyStateFading DummyStateFading::Ins;
const DummyStateFadeIn DummyStateFadeIn::Ins;

namespace {

/// Picks a random next state, with the weights of the resident's floor. Never picks talking while another resident
/// talks.
const DummyStateBase& PickNextState(const DummyBase& dummy, int from) {
  auto weights = DummyUtil::GetWeightConfigs(dummy, from);
  // The weights are a copy, so clearing one doesn't touch the sheet's data. For example, {1, 2, 3,
  // 4} becomes {1, 2, 3, 0} while someone else talks.
  if (!dummy.CanTalk()) weights[DummyStateBase::StateTalk] = 0;
  return DummyUtil::GetRandomStateFrom(weights);
}

}  // namespace

// Used by the states that don't override it, such as the tap reaction and fading in. NormalStates
// gives talking a weight of 0, so CanTalk() needn't be checked here.
const DummyStateBase& DummyStateBase::GetNextState(DummyBase&) const {
  return DummyUtil::GetRandomStateFrom(DummyUtil::NormalStates);
}

void DummyStateIdle::OnEnter(DummyBase& dummy) const {
  dummy.BeginIdle(DummyBase::Idle1, dummy.Idle01MinTime, dummy.Idle01MaxTime);
}
void DummyStateIdle::OnState(DummyBase& dummy) const { dummy.EndIdleIfDue(); }
const DummyStateBase& DummyStateIdle::GetNextState(DummyBase& dummy) const { return PickNextState(dummy, StateIdle); }

void DummyStateIdl2::OnEnter(DummyBase& dummy) const {
  dummy.BeginIdle(DummyBase::Idle2, dummy.Idle02MinTime, dummy.Idle02MaxTime);
}
void DummyStateIdl2::OnState(DummyBase& dummy) const { dummy.EndIdleIfDue(); }
const DummyStateBase& DummyStateIdl2::GetNextState(DummyBase& dummy) const { return PickNextState(dummy, StateIdl2); }

void DummyStateWalk::OnEnter(DummyBase& dummy) const { dummy.SetWalkTarget(); }
void DummyStateWalk::OnExit(DummyBase& dummy) const { dummy.StopWalk(); }
const DummyStateBase& DummyStateWalk::GetNextState(DummyBase& dummy) const { return PickNextState(dummy, StateWalk); }

void DummyStateTalk::OnEnter(DummyBase& dummy) const { dummy.BeginTalk(); }
void DummyStateTalk::OnExit(DummyBase& dummy) const { dummy.EndTalk(); }
const DummyStateBase& DummyStateTalk::GetNextState(DummyBase& dummy) const { return PickNextState(dummy, StateTalk); }

void DummyStateHit1::OnEnter(DummyBase& dummy) const { dummy.BeginHitReaction(); }
// A tapped resident talks too, so this state has to end the talk just as DummyStateTalk does.
void DummyStateHit1::OnExit(DummyBase& dummy) const { dummy.EndTalk(); }

void DummyStateFadeOut::OnEnter(DummyBase& dummy) const { dummy.Fade(false); }
// A fixed successor instead of a draw: the resident must pass through the hidden state, which
// moves them to the current floor before they reappear.
const DummyStateBase& DummyStateFadeOut::GetNextState(DummyBase&) const { return DummyStateFading::Ins; }

/// Moves the resident to the current floor. OnScroll() didn't do this while the resident faded out, and is only called
/// again when the player scrolls.
void DummyStateFading::OnEnter(DummyBase& dummy) const { dummy.FollowTowerScroll(); }
void DummyStateFading::OnState(DummyBase& dummy) const { dummy.ReappearIfDue(); }
const DummyStateBase& DummyStateFading::GetNextState(DummyBase&) const { return DummyStateFadeIn::Ins; }

void DummyStateFadeIn::OnEnter(DummyBase& dummy) const { dummy.Fade(true); }
