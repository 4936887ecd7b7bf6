#pragma once
#include "events/ActivityManager.h"
#include "events/panels/EventMainPanel.h"

/// Tells what the flower boxes do.
class PPCAMainFlowerAct : public EventMainPanel {
 public:
  PPCAMainFlowerAct() : EventMainPanel(ActivityManager::Flower) {}
};
