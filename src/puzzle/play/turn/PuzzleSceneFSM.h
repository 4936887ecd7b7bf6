#pragma once
#include "engine/core/Always.h"
#include "framework/states/FSMSystem.h"
#include "framework/states/FSMTransition.h"

class PuzzleSceneInstance;
class PuzzleSceneState;

/// The phases of a turn. A request that the current state has no way to is passed over.
class PuzzleSceneFSM : public Tracked, public MarlowFramework::FSMSystem {
 public:
  enum class StateUniqueId {
    Idle = 1001,
    GameStart,
    ResetPuzzle,  // reserved
    Prepare,
    Expanding,
    Puzzling,
    StartTurn,
    EndTurn,
    Locked
  };

  explicit PuzzleSceneFSM(PuzzleSceneInstance& owner);
  ~PuzzleSceneFSM() override;

  void Init();
  /// A state that is entered while reasoning acts in the same update.
  void Update();
  bool IsInState(StateUniqueId id) const;
  void TransitionTo(StateUniqueId id);

  void AddState(MarlowFramework::FSMState* s) override;
  void AddTransition(PuzzleSceneState& from, PuzzleSceneState& to);

 private:
  Always<const MarlowFramework::FSMTransition> GetTransition(int id) const;
  void Setup();
  template <class State>
  State& Add();

  PuzzleSceneInstance* mOwner;
  std::vector<std::unique_ptr<PuzzleSceneState>> _states;
  std::vector<std::unique_ptr<MarlowFramework::FSMTransition>> mTranstions;  // one a state
};
