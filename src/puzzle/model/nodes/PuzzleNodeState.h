#pragma once
#include "engine/core/Link.h"
#include "puzzle/view/nodes/GamePuzzleNodeFSMDropping.h"

class PuzzleBlockInstance;
class PuzzleNodeInstance;

/// The behaviour of a piece in one state of its state machine. This base class does nothing, and is used for the states
/// Locked and Unlocked.
class PuzzleNodeState : public Tracked {
 public:
  virtual void DoBeforeEntering(PuzzleNodeInstance& node);
  virtual void DoBeforeLeaving(PuzzleNodeInstance& node);
  /// Reason() and Act() are called in every step. If Reason() changes the state, Act() of the new state is called.
  virtual void Reason(PuzzleNodeInstance& node);
  virtual void Act(PuzzleNodeInstance& node);
  /// Draws the piece at a position between two simulation steps. `undrawnShare` is the part of the last step, from 0 to
  /// 1, that is not shown yet.
  virtual void InterpolateFall(PuzzleNodeInstance& node, float undrawnShare);
};

/// The state of a new piece until its view is ready.
class PuzzleNodeStateInit : public PuzzleNodeState {
 public:
  void Reason(PuzzleNodeInstance& node) override;

 private:
  void OnInited();

  bool mInited = false;
  bool mfirstPass = true;
};

/// The state of a piece that rests in its cell. PreSetInScene, the state of pieces that are on the board at the start,
/// also uses this class.
class PuzzleNodeStateIdle : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
  void Reason(PuzzleNodeInstance& node) override;
};

/// The piece is falling. It already belongs to the cell into which it falls. When it arrives there, it falls on into
/// the next cell or lands.
class PuzzleNodeStateDropping : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
  void Act(PuzzleNodeInstance& node) override;
  void InterpolateFall(PuzzleNodeInstance& node, float undrawnShare) override;

 private:
  void EnterTargetBlock(PuzzleNodeInstance& node);
  void Land(PuzzleNodeInstance& node);
  void ShowTeleport(int phaseFlags);

  GamePuzzleNodeFSMDropping mGameNodeState;
  Link<PuzzleBlockInstance> _teleFromBlock;
  Link<PuzzleBlockInstance> _teleToBlock;
};

/// The piece pops. This state lasts until the view has finished the pop animation.
class PuzzleNodeStatePopping : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
  void DoBeforeLeaving(PuzzleNodeInstance& node) override;
};

/// The piece leaves the board. If it counts for a target, it flies to the target's icon.
class PuzzleNodeStateDroppingOut : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
};

class PuzzleNodeStateDead : public PuzzleNodeState {
 public:
  void DoBeforeEntering(PuzzleNodeInstance& node) override;
};

/// The state objects of one piece.
struct PuzzleNodeStates {
  PuzzleNodeStateInit Init;
  PuzzleNodeStateIdle Idle;
  PuzzleNodeStateDropping Dropping;
  PuzzleNodeStatePopping Popping;
  PuzzleNodeStateDroppingOut DroppingOut;
  PuzzleNodeStateDead Dead;
  PuzzleNodeState Held;
};
