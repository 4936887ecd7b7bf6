#pragma once
#include "events/ActivityManager.h"
#include "events/panels/EventMainPanel.h"

/// The same panel for the bird that throws things.
class PPCAMainShurikenAct : public EventMainPanel {
 public:
  PPCAMainShurikenAct() : EventMainPanel(ActivityManager::Shuriken) {}
};
