#pragma once
#include "ui/panels/PanelPart.h"

/// On what asks the player to take part in a live event, or sells something of it: a panel closes when the event has
/// nothing left to offer, and anything else is hidden. What brings him something that he has paid or won carries none.
class GoesWithEvent : public PanelPart {
 public:
  std::string EventId;

 protected:
  void OnWake() override;

 private:
  void CheckEvent();
};
