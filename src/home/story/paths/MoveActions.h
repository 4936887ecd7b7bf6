#pragma once

namespace engine {
class NavAgent;
}
namespace Tessel::Construct {
class Person;
class PersonNavMover;
}  // namespace Tessel::Construct

/// One step of a walk. The constructors take floor positions, not positions on the navigation mesh; see
/// PersonMoveHelper.
class MoveActionBase : public Tracked {
 public:
  Ref<MoveActionBase> Init(Ref<Tessel::Construct::PersonNavMover> mover, Ref<Tessel::Construct::Person> person,
                           Ref<NavAgent> agent);
  /// Returns the person's speed. A negative value means that this step doesn't change the speed.
  virtual float GetCurrentSpeed() const;
  virtual void Start();
  /// Called every frame. Returns true when the step is finished.
  virtual bool Update() = 0;

  Ref<Tessel::Construct::PersonNavMover> MoveOwner;

 protected:
  Vector3 PersonNavPosition() const;

  Ref<Tessel::Construct::Person> _person;
  Ref<NavAgent> _agent;
};

/// Starts the walk animation and waits until it plays. This can take a moment: a sitting person gets up first.
class MoveAction_WaitStart : public MoveActionBase {
 public:
  MoveAction_WaitStart(bool run, std::string animation);
  void Start() override;
  bool Update() override;

 private:
  bool isRun;
  std::string specialAnim;
};

class MoveAction_PrepareNavmeshAgent : public MoveActionBase {
 public:
  explicit MoveAction_PrepareNavmeshAgent(float agentSpeed);
  void Start() override;
  bool Update() override;

 private:
  float speed;
};

/// The person follows the navigation agent. They are slower in turns, and when they walk towards the camera or away
/// from it. Outside the picture they are faster while the player has to wait for a scene. If the person is stuck for
/// too long, they walk to the end of a partial path, or jump to the target if there is no path or no progress.
class MoveAction_GoToIntermediatePoint : public MoveActionBase {
 public:
  static constexpr float REACH_DISTANCE = 0.3f;
  static constexpr float SPEED = 3;

  explicit MoveAction_GoToIntermediatePoint(Vector3 point);
  float GetCurrentSpeed() const override;
  void Start() override;
  bool Update() override;
  virtual bool IsReachTarget() const;

 protected:
  virtual void SetPathTarget(Vector3 pathEnd);
  float DistanceToTarget() const;

 private:
  static constexpr int StillFramesLimit = 200;

  float UpdateTurnSpeedFactor(float seconds);
  /// Returns the next position on a link between two parts of the navigation mesh, or nothing when the end of the link
  /// is reached.
  std::optional<Vector3> StepAlongLink(Vector3 end, float seconds);
  void SetPersonPosition(Vector3 position);
  /// If the person is stuck, lets them walk to the end of a partial path, or moves them to the target. Returns true if
  /// they were moved to the target.
  bool RecoverIfStuck();
  void ReportStuck() const;

  Vector3 _target;
  Vector3 _lastDirection, _lastPosition;
  float _lastSpeed = 0;
  int _stillFrames = 0;
};

class MoveAction_GoToFinalTarget : public MoveAction_GoToIntermediatePoint {
 public:
  explicit MoveAction_GoToFinalTarget(Vector3 target);
  bool IsReachTarget() const override;

 protected:
  void SetPathTarget(Vector3 pathEnd) override;
};

/// Currently unused. Near the target, the person is drawn farther back, so that they disappear behind the scenery.
class MoveAction_GoToBackPosition : public MoveAction_GoToIntermediatePoint {
 public:
  MoveAction_GoToBackPosition(Vector3 target, float offset, float startDistance);
  bool Update() override;

 private:
  float backOffset;
  float startBackDistance;
};

class MoveAction_OnReachTarget : public MoveActionBase {
 public:
  explicit MoveAction_OnReachTarget(Vector3 finalPosition);
  float GetCurrentSpeed() const override;
  void Start() override;
  bool Update() override;
  /// Changes the position to which the person is moved on arrival, but not their path.
  void UpdateTargetPos(Vector3 position);

 private:
  Vector3 _finalPosition;
};
