#pragma once
#include "events/ActivityTokenBase.h"
#include "framework/SimpleSingleton.h"

/// Shows the tokens of the running live event.
class ActTokenContainer : public SimpleSingleton<ActTokenContainer> {
 public:
  // TODO: that event's, once there are live events.
  PROPERTY Ref<ActivityTokenBase> CurrentTokenCarrier() const { return {}; }
};
