#pragma once
#include "framework/Singleton.h"

// TODO: plans the reminders when the player leaves.
class NotificationManager : public MarlowFramework::Singleton<NotificationManager> {
 public:
  void Init() {}
};
