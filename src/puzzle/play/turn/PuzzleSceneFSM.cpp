#include "puzzle/play/turn/PuzzleSceneFSM.h"

#include "puzzle/play/turn/PuzzleSceneStates.h"

using MarlowFramework::FSMTransition;

PuzzleSceneFSM::PuzzleSceneFSM(PuzzleSceneInstance& owner) : mOwner(&owner) { Setup(); }

PuzzleSceneFSM::~PuzzleSceneFSM() = default;

template <class State>
State& PuzzleSceneFSM::Add() {
  AddState(_states.emplace_back(std::make_unique<State>(*mOwner)).get());
  return static_cast<State&>(*_states.back());
}

void PuzzleSceneFSM::Setup() {
  auto& gameStart = Add<PuzzleSceneStateGameStart>();
  auto& prepare = Add<PuzzleSceneStatePrepare>();
  auto& idle = Add<PuzzleSceneStateIdle>();
  auto& expanding = Add<PuzzleSceneStateExpanding>();
  auto& puzzling = Add<PuzzleSceneStatePuzzling>();
  auto& startTurn = Add<PuzzleSceneStateStartTurn>();
  auto& endTurn = Add<PuzzleSceneStateEndTurn>();
  auto& locked = Add<PuzzleSceneStateLocked>();

  auto allow = [this](PuzzleSceneState& from, auto&... to) { (AddTransition(from, to), ...); };
  allow(gameStart, prepare, locked);
  allow(prepare, idle, locked);
  allow(idle, puzzling, locked);
  allow(expanding, puzzling, idle, locked);
  allow(puzzling, endTurn, idle, startTurn, locked);
  allow(endTurn, expanding, locked);
  allow(startTurn, idle, locked);
  allow(locked, idle);
}

void PuzzleSceneFSM::AddState(MarlowFramework::FSMState* s) {
  FSMSystem::AddState(s);
  mTranstions.push_back(std::make_unique<FSMTransition>(s->GetUniqueId()));
}

void PuzzleSceneFSM::AddTransition(PuzzleSceneState& from, PuzzleSceneState& to) {
  from.AddTransition(GetTransition(to.GetUniqueId()), &to);
}

Always<const FSMTransition> PuzzleSceneFSM::GetTransition(int id) const {
  for (const auto& transition : mTranstions)
    if (transition->GetUniqueId() == id) return transition.get();
  throw std::out_of_range("no state of a turn has this id");
}

void PuzzleSceneFSM::Init() { mCurrentState->DoBeforeEntering(nullptr); }

void PuzzleSceneFSM::Update() {
  mCurrentState->Reason(nullptr);
  mCurrentState->Act(nullptr);
}

bool PuzzleSceneFSM::IsInState(StateUniqueId id) const { return mCurrentState->GetUniqueId() == static_cast<int>(id); }

void PuzzleSceneFSM::TransitionTo(StateUniqueId id) { PerformTransition(GetTransition(static_cast<int>(id)), nullptr); }
