#pragma once
#include "home/story/actions/ScreenplayAction.h"
#include "home/story/paths/NavMeshAgentType.h"

/// Base class of actions that make a person walk to a target.
class ActorWalkAction : public ActorAction {
 public:
  float Delay = 0;
  float MoveSpeed = 2.4f;
  bool IsRun = false;
  bool IsFastFinish = false;
  std::string EventOnComplete;  // sent to all screenplays when the walk ends

 protected:
  void GoTo(const std::string& target, bool isImmediate, const std::string& specialAnim);
};

/// Moves the person to one of the targets, chosen at random.
class ActorSetPosition : public ActorWalkAction {
 public:
  ActorSetPosition() { MoveSpeed = 3; }

  std::vector<std::string> TargetPosStrArray;
  bool IsImmediate = false;  // no walk: the person fades in at the target
  std::string SpecialAnim;   // plays instead of the walk animation

 protected:
  void Act(Ref<Person> person) override;
};

/// Lets the person walk to the target. With IsImmediate, the person fades in there instead.
class ActorSetPosition2 : public ActorWalkAction {
 public:
  std::string TargetPositionStr;
  bool IsImmediate = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// The person walks to all targets, one after the other. With IsFastFinish, EventOnComplete is sent when the walk
/// starts, not when it ends.
class ActorSetPositionQueue : public ActorWalkAction {
 public:
  std::vector<std::string> TargetPosStrArray;

 protected:
  void Act(Ref<Person> person) override;
};

/// Moves the person to the nearest start point of the region that they are in.
class ActorSetPositionToStart : public ActorAction {
 public:
  bool IsImmediate = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// Sends an object to `destination`. The object must have a navigation agent (NavAgent), which then moves it.
class ActorSetPositionX : public ScreenplayAction {
 public:
  Vector3 destination;

 protected:
  void Enter() override;
};

class ActorStopMove : public ActorAction {
 protected:
  void Act(Ref<Person> person) override;
};

class ActorChangeAgentType : public ScreenplayAction {
 public:
  std::string PersonID;
  NavMeshAgentType AgentType = NavMeshAgentType::Humanoid;

 protected:
  void Enter() override;
};
