#pragma once
#include "engine/motion/Curve.h"
#include "home/story/screenplays/ActorController.h"

class LinkObject;

namespace Tessel::Construct {

class DrawableObject;

// TODO: a character of the home. So far it has only a place.
class Person : public Component {
 public:
  void SetPosition(Vector3 position) { Place()->SetPosition(position); }
  void SetBodyDegree(float, bool, bool, const std::string&) {}
  void ResetForQuestPlay(bool) {}
  PROPERTY Ref<ActorController> CurrentActorController() const { return nullptr; }
  void ShowFreqClickTalk(const std::string&) {}
  PROPERTY Ref<Transform> TransTalkPoint() const { return Place(); }
  PROPERTY float MoveSpeed() const { return 0; }
  PROPERTY float AnimationMoveSpeed() const { return 0; }
  PROPERTY float AnimationRunSpeed() const { return 0; }
  PROPERTY const std::vector<Ref<LinkObject>>& CurrentLinkObjList() const { return _currrentLinkObjList; }
  void TriggerAnimatonEndCallBack() {}

  Shared<DrawableObject> drawableObject;
  Curve SpeedAnimCurve;
  bool IsAnimationAutoIdle = true;

 private:
  std::vector<Ref<LinkObject>> _currrentLinkObjList;
};

}  // namespace Tessel::Construct

using Tessel::Construct::Person;
