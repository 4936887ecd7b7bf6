#pragma once
#include "engine/core/Always.h"
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"

class PuzzleSceneInstance;
class PuzzleSceneState;

/// State machine for the phases of a turn. TransitionTo() does nothing if the current state has no transition to that
/// state.
class PuzzleSceneFSM : public Tracked, public MarlowFramework::FSMSystem {
 public:
  enum class StateUniqueId {
    Idle = 1001,
    GameStart,
    ResetPuzzle,  // not used
    Prepare,
    Expanding,
    Puzzling,
    StartTurn,
    EndTurn,
    Locked
  };

  explicit PuzzleSceneFSM(PuzzleSceneInstance& owner);
  ~PuzzleSceneFSM() override;

  /// Enters the first state. The constructor has already created all states.
  void Init();
  /// Calls Reason() and then Act() of the current state. If Reason() changes the state, Act() of the new state is
  /// called.
  void Update();
  bool IsInState(StateUniqueId id) const;
  void TransitionTo(StateUniqueId id);

  /// The caller remains the owner of the state.
  void AddState(MarlowFramework::FSMState* s) override;
  void AddTransition(PuzzleSceneState& from, PuzzleSceneState& to);

 private:
  Always<const MarlowFramework::FSMTransition> GetTransition(int id) const;
  void Setup();
  template <class State>
  State& Add();

  PuzzleSceneInstance* mOwner;
  std::vector<std::unique_ptr<PuzzleSceneState>> _states;
  std::vector<std::unique_ptr<MarlowFramework::FSMTransition>> mTranstions;  // one per state
};
