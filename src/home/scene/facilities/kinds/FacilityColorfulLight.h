#pragma once
#include "home/scene/facilities/FacilityBase.h"

/// Hides a facility until an event shows it; a tap on it then opens the event's panel.
class FacilityColorfulLight : public Component {
 public:
  std::string facilityId;

 protected:
  void OnWake() override;

 private:
  void OnFacilityClick(const FacilityBase::EventFacilityClickEvent& e);
};
