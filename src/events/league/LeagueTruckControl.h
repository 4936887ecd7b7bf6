#pragma once

class FacilityBase;

/// Shows the league's cart at the gate of the home. This component belongs to the home scene, not to the facility: it
/// only checks the league when it is created, and facilities outlive the scene.
class LeagueTruckControl : public Component {
 public:
  Ref<Transform> target;   // the facility; if null, it is found by facilityId
  std::string facilityId;  // full id of the facility

 protected:
  void OnFirstFrame() override;

 private:
  Ref<FacilityBase> Cart(bool isNeeded) const;
};
