#include "home/story/plots/AutoPlotFSM.h"

#include "home/story/plots/AutoPlotState.h"

using enum AutoPlotFSM::StateUID;

AutoPlotFSM::AutoPlotFSM(EAutoPlotLine plotLine) : PlotLine(plotLine) {}

Ref<AutoPlotFSM> AutoPlotFSM::Setup() {
  const struct {
    StateUID uid;
    Shared<AutoPlotState> state;
    std::vector<StateUID> transitions;
  } plan[] = {
      {Initial, std::make_shared<AutoPlotStateInitial>(), {Preparing}},
      {Preparing, std::make_shared<AutoPlotStatePreparing>(), {Playing, PrepareNull, PrepareConflict, Paused, Ended}},
      {PrepareNull, std::make_shared<AutoPlotStatePrepareNull>(), {Preparing, Paused, Ended}},
      {PrepareConflict, std::make_shared<AutoPlotStatePrepareConflict>(), {Preparing, Paused, Ended}},
      {Playing, std::make_shared<AutoPlotStatePlaying>(), {Paused, Ended, Preparing}},
      {Paused, std::make_shared<AutoPlotStatePaused>(), {Preparing, Ended}},
      {Ended, std::make_shared<AutoPlotStateEnded>(), {}},
  };
  for (const auto& [uid, state, transitions] : plan) {
    state->Fsm = this;
    state->Uid = uid;
    _states.Set(uid, state);
    AddState(state.get());
  }
  for (const auto& [uid, state, transitions] : plan)
    for (StateUID to : transitions) AddTransition(state.get(), _states.Get(to).get());
  Init();
  return this;
}

void AutoPlotFSM::AddState(MarlowFramework::FSMState* s) {
  FSMSystem::AddState(s);
  mTranstions.Set(s->GetUniqueId(), std::make_shared<MarlowFramework::FSMTransition>(s->GetUniqueId()));
}

void AutoPlotFSM::AddTransition(Ref<AutoPlotState> from, Ref<AutoPlotState> to) {
  from->AddTransition(&*GetTransition(to->Uid), &*to);
}

Shared<MarlowFramework::FSMTransition> AutoPlotFSM::GetTransition(StateUID id) const {
  return mTranstions.Get(static_cast<int>(id));
}

bool AutoPlotFSM::IsInState(StateUID id) const { return mCurrentStateID == static_cast<int>(id); }

void AutoPlotFSM::StartFSM() { IsStart = true; }

void AutoPlotFSM::Init() { mCurrentState->DoBeforeEntering(this); }

void AutoPlotFSM::Update() {
  mCurrentState->Reason(this);
  mCurrentState->Act(this);
}

void AutoPlotFSM::RestartWaiting() {
  if (IsInState(Initial) || IsInState(Ended)) return;
  if (!IsInState(Paused)) {
    mCurrentState = _states.Get(Preparing).get();
    mCurrentStateID = static_cast<int>(Preparing);
  }
  Init();
}
