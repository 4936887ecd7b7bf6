#pragma once
#include "events/entrances/ActivityEntranceBase.h"

namespace PocketBuilding {

/// The event's icon in the home scene.
class EntrancePocketBuilding : public ActivityEntranceCallbackEntity {
 public:
  Ref<SceneObject> TipGo;
  Ref<SceneObject> CloseTimeCountDownGo;
};

}  // namespace PocketBuilding
