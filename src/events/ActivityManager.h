#pragma once
#include "framework/SimpleSingleton.h"

/// Knows all live events.
class ActivityManager : public SimpleSingleton<ActivityManager> {
 public:
  // TODO: makes them anew from the player's record, once there are live events.
  void InitActivityData() {}
};
