#pragma once
#include "engine/core/Link.h"
#include "puzzle/play/turn/PuzzleSceneFSM.h"

class GameClickTesselEvent;

class PuzzleSceneState : public Tracked, public MarlowFramework::FSMState {
 public:
  using StateUniqueId = PuzzleSceneFSM::StateUniqueId;
  using Host = MarlowFramework::IFSMHost;

  PuzzleSceneState(PuzzleSceneInstance& owner, StateUniqueId id) : mOwner(&owner), _uniqueId(id) {}

  int GetUniqueId() const override { return static_cast<int>(_uniqueId); }
  PROPERTY Link<PuzzleSceneFSM> mFSM() const;
  void TransitionTo(StateUniqueId id);

 protected:
  PuzzleSceneInstance* mOwner;

 private:
  StateUniqueId _uniqueId;
};

/// Waits until the board has been filled for the first time and is at rest.
class PuzzleSceneStateGameStart : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateGameStart(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::GameStart) {}
  void Reason(Host* host) override;
};

/// Waits until the opening animation of the level is over and the boosters are placed.
class PuzzleSceneStatePrepare : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStatePrepare(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Prepare) {}
  void Act(Host* host) override;
};

/// Waits for the player's move.
class PuzzleSceneStateIdle : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateIdle(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Idle) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
  void Act(Host* host) override;
};

/// Active while pieces pop and fall. If a move of the player has started the cascade, the turn ends when the board is
/// at rest. If pieces have popped without a move, the turn goes on. A new move during the cascade ends the turn at
/// once.
class PuzzleSceneStatePuzzling : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStatePuzzling(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Puzzling) {}
  void DoBeforeEntering(Host* host) override;
  void DoBeforeLeaving(Host* host) override;
  void Reason(Host* host) override;

 private:
  static constexpr int IDLE_COUNT = 2;  // a cascade can rest for one step before it goes on

  void OnClickTesselEvent(const GameClickTesselEvent& e);

  int mIdleTurnCounter = 0;
  bool _isTriggerByPlayer = false;
};

/// Ends the turn and changes to Expanding at once.
class PuzzleSceneStateEndTurn : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateEndTurn(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::EndTurn) {}
  void DoBeforeEntering(Host* host) override;
};

/// Lets foam and ice spread.
class PuzzleSceneStateExpanding : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateExpanding(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Expanding) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
};

/// Only entered if a script requests it.
class PuzzleSceneStateStartTurn : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateStartTurn(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::StartTurn) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
};

/// The player can't make moves, because other code uses the board. That code requests Idle when it has finished.
class PuzzleSceneStateLocked : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateLocked(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Locked) {}
};
