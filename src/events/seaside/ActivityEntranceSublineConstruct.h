#pragma once
#include "events/entrances/ActivityEntranceBase.h"

class SublineConstructAct;

namespace GameActivity {

/// The icon of an event with levels of its own. Its red dot tells that something can be unlocked.
class ActivityEntranceSublineConstruct : public ActivityEntranceCallbackEntity {
 public:
  void OnShow() override;
  void OnWakeUp() override;
  /// None while it is not registered.
  PROPERTY Ref<SublineConstructAct> ActIns() const;

  Ref<SceneObject> RedDotGo;

 private:
  std::string _actId;
};

}  // namespace GameActivity
