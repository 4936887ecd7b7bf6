#pragma once
#include "events/entrances/ActivityEntranceBase.h"

/// The coffer's icon: it tells when the coffer is full, and else how long it is on offer.
class ActivityEntranceSafebox : public ActivityEntranceCallbackEntity {
 public:
  void OnProcessTime() override;

  Ref<SceneObject> FullGo;
  Ref<SceneObject> CloseTimeCountDownGo;
};
