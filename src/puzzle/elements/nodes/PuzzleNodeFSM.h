#pragma once

class PuzzleNodeInstance;
class PuzzleNodeState;
struct PuzzleNodeStates;

/// Whether a piece is starting, resting, falling, popping, leaving, dead or held. A move that the present state does
/// not allow answers false and changes nothing.
class PuzzleNodeFSM : public Tracked {
 public:
  /// Bits: a piece that stands on the board from the start is idle too.
  enum class StateUniqueId {
    None = 0,
    Init = 1,
    Idle = 2,
    PreSetInScene = 6,
    Dropping = 8,
    DroppingOut = 16,
    Popping = 32,
    Dead = 64,
    Locked = 128,
    Unlocked = 256
  };

  explicit PuzzleNodeFSM(PuzzleNodeInstance& node);
  ~PuzzleNodeFSM() override;

  PROPERTY int CurrentStateID() const { return mCurrentStateID; }
  PROPERTY PuzzleNodeState* CurrentState() const { return mCurrentState; }
  void Update();
  void Show(float undrawn);
  bool TransitionTo(StateUniqueId state);
  /// At the next update; a later request replaces it.
  void PendingTransitionTo(StateUniqueId state);
  bool DoIdle();
  bool DoDropping();
  bool DoPop();
  bool DoDropOut();
  bool DoDie();
  bool DoLock();
  bool DoUnLock();
  bool IsInState(StateUniqueId id) const { return (mCurrentStateID & static_cast<int>(id)) == static_cast<int>(id); }
  bool CanUpdateIndicate() const;

 private:
  PuzzleNodeState& StateOf(StateUniqueId id) const;

  PuzzleNodeInstance* mOwner;
  std::unique_ptr<PuzzleNodeStates> _states;
  PuzzleNodeState* mCurrentState;
  int mCurrentStateID = static_cast<int>(StateUniqueId::Init);
  StateUniqueId _pendingTrans = StateUniqueId::None;
};
using NodeStateId = PuzzleNodeFSM::StateUniqueId;
