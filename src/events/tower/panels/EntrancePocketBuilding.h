#pragma once
#include "events/entrances/ActivityEntranceBase.h"

namespace PocketBuilding {

/// The tower's icon at the edge of the home.
class EntrancePocketBuilding : public ActivityEntranceCallbackEntity {
 public:
  Ref<SceneObject> TipGo;
  Ref<SceneObject> CloseTimeCountDownGo;
};

}  // namespace PocketBuilding
