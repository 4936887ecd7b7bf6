#pragma once

class FacilityBase;

/// Shows the league's cart at the gate of the home. The component checks the league only once, when it is created. So
/// put it in the home scene, which is created again on each visit, and not on the cart's facility, which isn't.
class LeagueTruckControl : public Component {
 public:
  Ref<Transform> target;   // the facility; if null, it is found by facilityId
  std::string facilityId;  // full id of the facility

 protected:
  void OnFirstFrame() override;

 private:
  Ref<FacilityBase> FindCart(bool createIfMissing) const;
};
