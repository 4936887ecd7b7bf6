#pragma once
#include "home/scene/facilities/FacilityBase.h"

/// Hides a facility until a live event shows it. A tap on the facility then opens the event's panel.
class FacilityColorfulLight : public Component {
 public:
  std::string facilityId;

 protected:
  void OnWake() override;

 private:
  void OnFacilityClick(const FacilityBase::EventFacilityClickEvent& e);
};
