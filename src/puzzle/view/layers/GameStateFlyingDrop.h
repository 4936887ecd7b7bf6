#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

/// A layer that is thrown. It flies a bow, homes in on its owner if that has moved, and lands. The homing is worked out
/// from the places of cells, so that it takes as long on every screen.
class GameStateFlyingDrop : public GamePuzzleState {
 public:
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  void DoInfluenceAni(const InfluenceParam& influPara) override;

  float FlyLineSpeed = 500;  // of the homing, in the board's space
  float SpeedAcc = 0;        // a step

 protected:
  static constexpr float LaunchDelay = 0.2f;

  /// False, and it ends, when the piece has no view.
  bool CanAttachTo(const PuzzleNodeInstance& node);
  /// Without a launcher it is there at once.
  void Launch(Ref<Transform> launcher, float scale, float delay);
  void StopFlying();

  /// The bow towards the goal.
  virtual void StartCurve(Callback<void()> done) = 0;
  /// In the space of the homing.
  virtual Vector2 Goal() const = 0;
  /// Before the homing: puts it into that space. False when a save has taken the board's place meanwhile.
  virtual bool OnCurveDone();
  virtual void UpdateWhenFlyDone() = 0;

  ViewTimers _timers;
  Vector2 _at;  // where the bow ends, and from then on where it is

 private:
  void Fly();
  void UpdateWhenNodePositionOChanged();

  float _speed = 0;
};

/// A drop that hangs on its piece from the start, and turns it into another.
class GameStateSprayDrop : public GameStateFlyingDrop {
 public:
  Ref<Transform> OwnerTransform;

 protected:
  static constexpr float LaunchScale = 0.4f;

  /// The bow will end so far off the piece's middle.
  void AttachTo(const PuzzleNodeInstance& node, Vector2 offset);
  void StartCurve(Callback<void()> done) override;
  Vector2 Goal() const override;
};
