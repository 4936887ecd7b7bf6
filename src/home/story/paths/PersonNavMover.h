#pragma once
#include "home/story/paths/NavMeshAgentType.h"

class MoveActionBase;
namespace engine {
class NavAgent;
}

namespace Tessel::Construct {

class Person;

/// Moves one person. A walk is a queue of steps, of which only the first one is active. If a new walk replaces the
/// current one, the old callback is never called.
class PersonNavMover : public Tracked {
 public:
  void Init(Ref<Person> owner);
  /// Destroys the navigation agent, which is a separate scene object.
  void Unload();
  void UpdateMove();

  void GoToPathPoint(Vector3 targetPos, bool isRun, Callback<void()> pOnGoToFinish, float maxMoveSpeed,
                     const std::string& specialAnim);
  /// The person walks to all points, one after the other. If there are none, the walk ends at the person's own
  /// position.
  void GoToPathPointOneByOne(const std::vector<Vector3>& points, bool isRun, float moveSpeed,
                             Callback<void()> pOnGoToFinish, const std::string& specialAnim);
  /// Walks to the target like GoToPathPoint(). `backOffset` and `startBackDistance` are ignored.
  void MoveToBackPosition(Vector3 targetPos, float moveSpeed, float backOffset, float startBackDistance,
                          Callback<void()> pOnGoToFinish);
  void SetPosition(Vector3 targetPos);
  /// Stops the walk. The walk's callback is called last, so it may start another walk.
  void StopMove();
  /// Changes where the current walk ends, but not its path.
  void UpdateTargetPathPoint(Vector3 targetPos);
  /// Returns the end of the current walk, or the person's position if they aren't walking.
  Vector3 WalkDestination() const;
  bool IsCurrentAction(const MoveActionBase& step) const;

  /// Returns the speed that was requested for the current walk.
  float WalkSpeed() const { return _walkSpeed; }
  /// Returns the person's speed in the last frame.
  PROPERTY float MoveSpeed() const;
  /// Sets the result of MoveSpeed() while no walk is running.
  void ForceSetMoveSpeed(float speed);
  void ChangePersonAgentType(NavMeshAgentType agentType);

  // Movement speeds that fit the walk and run animations at normal playback speed.
  float AnimationMoveSpeed = 2.8f;
  float AnimationRunSpeed = 4.7f;

 private:
  void Walk(std::span<const Vector3> points, bool isRun, float speed, Callback<void()> onEnd,
            const std::string& specialAnim);
  void Enqueue(Shared<MoveActionBase> step);
  void StartFirstAction();

  Ref<Person> _owner;
  Ref<NavAgent> _navMeshAgent;
  Vector3 _walkDestination;
  float _walkSpeed = 0;
  float _defaultSpeed = 0;
  float _lastSpeed = 0;
  std::vector<Shared<MoveActionBase>> _pendingActionQueue;
  Callback<void()> _reachTargetCB;
};

}  // namespace Tessel::Construct
