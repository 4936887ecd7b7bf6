#pragma once
#include "home/story/actions/ScreenplayAction.h"
#include "home/story/paths/NavMeshAgentType.h"

/// What the walks to authored places share.
class ActorWalkAction : public ActorAction {
 public:
  float Delay = 0;
  float MoveSpeed = 2.4f;
  bool IsRun = false;
  bool IsFastFinish = false;
  std::string EventOnComplete;  // for all screenplays, when the walk ends

 protected:
  void GoTo(const std::string& target, bool isImmediate, const std::string& specialAnim);
};

/// To one of the targets, by chance.
class ActorSetPosition : public ActorWalkAction {
 public:
  ActorSetPosition() { MoveSpeed = 3; }

  std::vector<std::string> TargetPosStrArray;
  bool IsImmediate = false;  // he fades in there
  std::string SpecialAnim;   // in place of the walk cycle

 protected:
  void Act(Ref<Person> person) override;
};

class ActorSetPosition2 : public ActorWalkAction {
 public:
  std::string TargetPositionStr;
  bool IsImmediate = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// Through all targets. With a fast finish EventOnComplete comes when he sets out.
class ActorSetPositionQueue : public ActorWalkAction {
 public:
  std::vector<std::string> TargetPosStrArray;

 protected:
  void Act(Ref<Person> person) override;
};

/// To the nearest start point of the region that he stands in.
class ActorSetPositionToStart : public ActorAction {
 public:
  bool IsImmediate = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// For an agent on the action's own object.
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
