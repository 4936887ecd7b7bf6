#pragma once

namespace engine {
class NavAgent;
}
namespace Tessel::Construct {
class Person;
class PersonNavMover;
}  // namespace Tessel::Construct

/// One step of a walk. Its points are those of the floor.
class MoveActionBase : public Tracked {
 public:
  Ref<MoveActionBase> Init(Ref<Tessel::Construct::PersonNavMover> mover, Ref<Tessel::Construct::Person> person,
                           Ref<NavAgent> agent);
  /// Negative when it has none to tell.
  virtual float GetCurrentSpeed() const;
  virtual void Start();
  /// True when it is done.
  virtual bool Update() = 0;

  Ref<Tessel::Construct::PersonNavMover> MoveOwner;

 protected:
  Vector3 PersonNavPosition() const;

  Ref<Tessel::Construct::Person> _person;
  Ref<NavAgent> _agent;
};

/// Asks for the walk animation and stands until it plays: who sits gets up first.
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

/// The person follows the agent, slowed in turns and where the ground is foreshortened. Who has stood still for too
/// long makes do with the end of his path, or is put at the point when he has none or no speed.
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
  virtual void AimAt(Vector3 pathEnd);
  float DistanceToTarget() const;

 private:
  static constexpr int StillFramesLimit = 200;

  float ShareOfStep(float seconds);
  /// None in the frame in which the link ends.
  std::optional<Vector3> StepAlongLink(Vector3 end, float seconds);
  void MoveTo(Vector3 position);
  /// True when the step is over.
  bool Recover();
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
  void AimAt(Vector3 pathEnd) override;
};

/// On the last stretch the person is drawn farther back, so that he vanishes behind the scenery.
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
  void UpdateTargetPos(Vector3 position);

 private:
  Vector3 _finalPosition;
};
