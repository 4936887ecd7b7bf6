#pragma once

class PuzzleNodeInstance;
class PuzzleNodeState;
struct PuzzleNodeStates;

/// The state machine of a piece. If the current state doesn't allow a transition, the functions return false and change
/// nothing.
class PuzzleNodeFSM : public Tracked {
 public:
  /// The values are bit masks. PreSetInScene is for pieces that are on the board from the start; it contains the bit of
  /// Idle, so these pieces are also idle.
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
  void InterpolateFall(float undrawnShare);
  bool TransitionTo(StateUniqueId state);
  /// Changes the state at the next Update(). A later call replaces the request.
  void PendingTransitionTo(StateUniqueId state);
  /// DoIdle() to DoUnLock() only change to the state in their name. They return false if this change isn't allowed.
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
