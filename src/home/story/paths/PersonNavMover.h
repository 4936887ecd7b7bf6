#pragma once
#include "home/story/paths/NavMeshAgentType.h"

class MoveActionBase;
namespace engine {
class NavAgent;
}

namespace Tessel::Construct {

class Person;

/// Walks one person: a walk is a row of steps, of which the first runs. A new walk drops the old one's callback.
class PersonNavMover : public Tracked {
 public:
  void Init(Ref<Person> owner);
  /// The agent is an object of its own; it goes with this.
  void Unload();
  void UpdateMove();

  void GoToPathPoint(Vector3 targetPos, bool isRun, Callback<void()> pOnGoToFinish, float maxMoveSpeed,
                     const std::string& specialAnim);
  /// Without points it is a walk to where he stands.
  void GoToPathPointOneByOne(const std::vector<Vector3>& points, bool isRun, float moveSpeed,
                             Callback<void()> pOnGoToFinish, const std::string& specialAnim);
  /// It ends on the floor like any walk: the offset and the distance are not used.
  void MoveToBackPosition(Vector3 targetPos, float moveSpeed, float backOffset, float startBackDistance,
                          Callback<void()> pOnGoToFinish);
  void SetPosition(Vector3 targetPos);
  /// Calls back last, so the callback may begin the next walk.
  void StopMove();
  void UpdateTargetPathPoint(Vector3 targetPos);
  /// Where he goes, or stands.
  Vector3 WayEnd() const;
  bool IsRunning(const MoveActionBase& step) const;

  PROPERTY float MoveSpeed() const;
  void ForceSetMoveSpeed(float speed);
  void ChangePersonAgentType(NavMeshAgentType agentType);

  // The speeds that the walk and the run cycle were made for.
  float AnimationMoveSpeed = 2.8f;
  float AnimationRunSpeed = 4.7f;

 private:
  void Walk(std::span<const Vector3> points, bool isRun, float speed, Callback<void()> onEnd,
            const std::string& specialAnim);
  void Enqueue(Shared<MoveActionBase> step);
  void StartHead();

  Ref<Person> _owner;
  Ref<NavAgent> _navMeshAgent;
  Vector3 _wayEnd;
  float _defaultSpeed = 0;
  float _lastSpeed = 0;
  std::vector<Shared<MoveActionBase>> _pendingActionQueue;
  Callback<void()> _reachTargetCB;
};

}  // namespace Tessel::Construct
