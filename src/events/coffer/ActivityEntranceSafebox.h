#pragma once
#include "events/entrances/ActivityEntranceBase.h"

/// Home icon of the safebox event. Shows a mark if the safebox is full, and the time left while it can still fill.
class ActivityEntranceSafebox : public ActivityEntranceCallbackEntity {
 public:
  void OnProcessTime() override;

  Ref<SceneObject> FullGo;
  Ref<SceneObject> CloseTimeCountDownGo;
};
