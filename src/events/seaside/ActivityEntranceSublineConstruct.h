#pragma once
#include "events/entrances/ActivityEntranceBase.h"

class SublineConstructAct;

namespace GameActivity {

/// Home icon of an event with its own levels. The red dot means that the player can claim a decoration.
class ActivityEntranceSublineConstruct : public ActivityEntranceCallbackEntity {
 public:
  void OnShow() override;
  void OnWakeUp() override;
  /// Returns null if the event isn't registered.
  PROPERTY Ref<SublineConstructAct> ActIns() const;

  Ref<SceneObject> RedDotGo;

 protected:
  virtual bool ShouldShowRedDot(SublineConstructAct& event) const;

 private:
  std::string _actId;
};

/// Icon beside the play button that opens the event's next level. The red dot means that the player has at least 5
/// lives, and that there are levels left.
class LevelEntranceSublineConstruct : public ActivityEntranceSublineConstruct {
 protected:
  bool ShouldShowRedDot(SublineConstructAct& event) const override;
};

}  // namespace GameActivity
