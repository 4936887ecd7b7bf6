#pragma once
#include "engine/core/Link.h"
#include "puzzle/view/nodes/GamePuzzleNodeFSMDropping.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// What a piece does in one state of its machine. As it stands it does nothing, which serves the held states.
class PuzzleNodeState : public Tracked {
 public:
  virtual void DoBeforeEntering(PuzzleNodeInstance& node);
  virtual void DoBeforeLeaving(PuzzleNodeInstance& node);
  /// Each step: first whether to move on, then the work of the state that it is in by then.
  virtual void Reason(PuzzleNodeInstance& node);
  virtual void Act(PuzzleNodeInstance& node);
  /// Between two steps: without that share of the last one.
  virtual void Show(PuzzleNodeInstance& node, float undrawn);
};

/// Waits until the view is ready.
class PuzzleNodeStateInit : public PuzzleNodeState {
 public:
  void Reason(PuzzleNodeInstance& node) override;

 private:
  void OnInited();

  bool mInited = false;
  bool mfirstPass = true;
};

/// Also the state of the pieces that stand on the board from the start.
class PuzzleNodeStateIdle : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
  void Reason(PuzzleNodeInstance& node) override;
};

/// The piece belongs to the cell that it is falling towards; on arrival it passes on or lands.
class PuzzleNodeStateDropping : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
  void Act(PuzzleNodeInstance& node) override;
  void Show(PuzzleNodeInstance& node, float undrawn) override;

 private:
  void PassOn(PuzzleNodeInstance& node);
  void Land(PuzzleNodeInstance& node);
  void ShowTeleport(int phases);

  GamePuzzleNodeFSMDropping mGameNodeState;
  Link<PuzzleBlockInstance> _teleFromBlock;
  Link<PuzzleBlockInstance> _teleToBlock;
};

/// Lasts until the view has shown the pop.
class PuzzleNodeStatePopping : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
};

/// The piece leaves the board, by a flight if a target waits for it.
class PuzzleNodeStateDroppingOut : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
};

class PuzzleNodeStateDead : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
};

/// All states of one piece, made at once.
struct PuzzleNodeStates {
  PuzzleNodeStateInit Init;
  PuzzleNodeStateIdle Idle;
  PuzzleNodeStateDropping Dropping;
  PuzzleNodeStatePopping Popping;
  PuzzleNodeStateDroppingOut DroppingOut;
  PuzzleNodeStateDead Dead;
  PuzzleNodeState Held;
};
