#pragma once
#include "events/trip/map/HawaiiTripPopPanel.h"

/// What lies in a basket. Its content stands in the scene.
class HawaiiTripPopBonus : public HawaiiTripPopPanel {
 public:
  void PopCloud();
  void SetBonus() {}
  void SetNewPopData() override;
};
