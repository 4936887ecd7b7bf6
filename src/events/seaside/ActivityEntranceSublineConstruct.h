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

 protected:
  virtual bool HasNews(SublineConstructAct& event) const;

 private:
  std::string _actId;
};

/// The way into its next level, beside the play button. Its red dot tells that the player has all of his lives.
class LevelEntranceSublineConstruct : public ActivityEntranceSublineConstruct {
 protected:
  bool HasNews(SublineConstructAct& event) const override;
};

}  // namespace GameActivity
