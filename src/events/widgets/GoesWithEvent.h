#pragma once
#include "ui/panels/PanelPart.h"

/// Closes its panel when a live event has nothing left to offer. On any other object, hides the object instead. Use
/// this where the player is invited to an event or can buy something, but not where the player gets something already
/// won or paid for.
class GoesWithEvent : public PanelPart {
 public:
  std::string EventId;

 protected:
  void OnWake() override;

 private:
  void CloseIfEventOver();
};
