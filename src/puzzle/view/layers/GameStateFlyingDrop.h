#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

/// Base class of layers that are thrown onto a piece or cell. A drop first flies in an arc to the position that its
/// target had at the start. Then it flies straight to the target's current position, and lands. The straight part is
/// calculated in the board's space, so that it takes equally long on every screen size.
class GameStateFlyingDrop : public GamePuzzleState {
 public:
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

  float FlyLineSpeed = 500;  // speed of the straight part, per second, in the board's space
  float SpeedAcc = 0;        // added to the speed in each step

 protected:
  static constexpr float LaunchDelay = 0.2f;

  /// Returns true if the piece has a view. Otherwise removes the drop and returns false.
  bool CanAttachElseRemove(const PuzzleNodeInstance& node);
  /// Starts the flight from `launcher` after `delay` seconds. If `launcher` is null, the drop lands without a flight.
  void Launch(Ref<Transform> launcher, float scale, float delay);
  void StopFlying();

  /// Starts the arc to the target.
  virtual void StartCurve(Callback<void()> done) = 0;
  /// Returns the target's position in the space of the drop's parent.
  virtual Vector2 LandingPosition() const = 0;
  /// Called at the end of the arc. Moves the drop to the parent whose space LandingPosition() uses. Returns false if
  /// that parent is gone, because a saved game was loaded in the meantime.
  virtual bool TryAttachAfterCurve();
  /// Called when the drop has reached its target.
  virtual void UpdateWhenFlyDone() = 0;

  ViewTimers _timers;
  /// The end of the arc; after the arc, the drop's current position.
  Vector2 _dropPosition;

 private:
  void Fly();
  /// Moves the drop one step straight towards its target, and repeats this until the drop arrives.
  void UpdateWhenNodePositionOChanged();

  float _speed = 0;
};

/// A drop that turns a piece into another one. It is a child of the piece's view from the start.
class GameStateSprayDrop : public GameStateFlyingDrop {
 public:
  Ref<Transform> OwnerTransform;

 protected:
  static constexpr float LaunchScale = 0.4f;

  /// Makes the drop a child of the piece's view. `offset`: where the arc ends, relative to the middle of the piece.
  void AttachTo(const PuzzleNodeInstance& node, Vector2 offset);
  void StartCurve(Callback<void()> done) override;
  Vector2 LandingPosition() const override;
};
