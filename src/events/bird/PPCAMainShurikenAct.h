#pragma once
#include "events/ActivityManager.h"
#include "events/panels/EventMainPanel.h"

/// Main panel of the bird event.
class PPCAMainShurikenAct : public EventMainPanel {
 public:
  PPCAMainShurikenAct() : EventMainPanel(ActivityManager::Shuriken) {}
};
