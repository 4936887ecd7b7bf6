#include "puzzle/elements/nodes/PuzzleNodeFSM.h"

#include "puzzle/model/nodes/PuzzleNodeState.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

using enum NodeStateId;

struct Moves {
  NodeStateId from;
  NodeStateId to[6];
};
constexpr Moves Allowed[] = {{Init, {Idle, PreSetInScene, Dead, Dropping, Popping}},
                             {Idle, {Popping, Dropping, DroppingOut, Dead, Locked}},
                             {PreSetInScene, {Popping, Dropping, DroppingOut, Dead, Locked, Idle}},
                             {Dropping, {Idle, Popping, Dead, Locked}},
                             {DroppingOut, {Dead}},
                             {Popping, {DroppingOut, Idle}},
                             {Locked, {Unlocked}},
                             {Unlocked, {Dead, Popping, Idle, Locked}}};

bool IsAllowed(NodeStateId from, NodeStateId to) {
  const Moves* moves = std::ranges::find(Allowed, from, &Moves::from);
  return to != None && moves != std::end(Allowed) && std::ranges::count(moves->to, to);
}

}  // namespace

PuzzleNodeFSM::PuzzleNodeFSM(PuzzleNodeInstance& node)
    : mOwner(&node), _states(std::make_unique<PuzzleNodeStates>()), mCurrentState(&_states->Init) {}

PuzzleNodeFSM::~PuzzleNodeFSM() = default;

PuzzleNodeState& PuzzleNodeFSM::StateOf(StateUniqueId id) const {
  switch (id) {
    case Init:
      return _states->Init;
    case Idle:
    case PreSetInScene:
      return _states->Idle;
    case Dropping:
      return _states->Dropping;
    case Popping:
      return _states->Popping;
    case DroppingOut:
      return _states->DroppingOut;
    case Dead:
      return _states->Dead;
    default:
      return _states->Held;
  }
}

void PuzzleNodeFSM::Update() {
  if (!PuzzleGameMain::Instance()->CanUpdateScene()) return;
  if (_pendingTrans != None) TransitionTo(std::exchange(_pendingTrans, None));
  mCurrentState->Reason(*mOwner);
  mCurrentState->Act(*mOwner);
}

void PuzzleNodeFSM::InterpolateFall(float undrawnShare) { mCurrentState->InterpolateFall(*mOwner, undrawnShare); }

bool PuzzleNodeFSM::TransitionTo(StateUniqueId state) {
  if (!IsAllowed(static_cast<StateUniqueId>(mCurrentStateID), state)) return false;
  mCurrentState->DoBeforeLeaving(*mOwner);
  // Set the new state first, because DoBeforeEntering() may already change the state again.
  mCurrentStateID = static_cast<int>(state);
  mCurrentState = &StateOf(state);
  mCurrentState->DoBeforeEntering(*mOwner);
  return true;
}

void PuzzleNodeFSM::PendingTransitionTo(StateUniqueId state) { _pendingTrans = state; }

bool PuzzleNodeFSM::DoIdle() { return TransitionTo(Idle); }

bool PuzzleNodeFSM::DoDropping() { return TransitionTo(Dropping); }

bool PuzzleNodeFSM::DoPop() { return TransitionTo(Popping); }

bool PuzzleNodeFSM::DoDropOut() { return TransitionTo(DroppingOut); }

bool PuzzleNodeFSM::DoDie() { return TransitionTo(Dead); }

bool PuzzleNodeFSM::DoLock() { return TransitionTo(Locked); }

bool PuzzleNodeFSM::DoUnLock() { return TransitionTo(Unlocked); }

bool PuzzleNodeFSM::CanUpdateIndicate() const { return !IsInState(Dropping) && !IsInState(DroppingOut); }
