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

/// Until the first fill has settled.
class PuzzleSceneStateGameStart : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateGameStart(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::GameStart) {}
  void Reason(Host* host) override;
};

/// Until the opening panels and boosts are over.
class PuzzleSceneStatePrepare : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStatePrepare(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Prepare) {}
  void Act(Host* host) override;
};

/// Waits for the player.
class PuzzleSceneStateIdle : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateIdle(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Idle) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
  void Act(Host* host) override;
};

/// A cascade runs. It ends a turn only if a move began it, or when the next move is made meanwhile.
class PuzzleSceneStatePuzzling : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStatePuzzling(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Puzzling) {}
  void DoBeforeEntering(Host* host) override;
  void DoBeforeLeaving(Host* host) override;
  void Reason(Host* host) override;

 private:
  static constexpr int IDLE_COUNT = 2;  // one still frame may lie between two steps of a cascade

  void OnClickTesselEvent(const GameClickTesselEvent& e);

  int mIdleTurnCounter = 0;
  bool _isTriggerByPlayer = false;
};

/// Closes the turn and goes on at once.
class PuzzleSceneStateEndTurn : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateEndTurn(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::EndTurn) {}
  void DoBeforeEntering(Host* host) override;
};

/// Foam and ice grow.
class PuzzleSceneStateExpanding : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateExpanding(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Expanding) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
};

/// Entered only when a script asks for it.
class PuzzleSceneStateStartTurn : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateStartTurn(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::StartTurn) {}
  void DoBeforeEntering(Host* host) override;
  void Reason(Host* host) override;
};

/// Something else owns the board, and asks for Idle when it is done.
class PuzzleSceneStateLocked : public PuzzleSceneState {
 public:
  explicit PuzzleSceneStateLocked(PuzzleSceneInstance& owner) : PuzzleSceneState(owner, StateUniqueId::Locked) {}
};
