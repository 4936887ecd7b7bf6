#pragma once

class FacilityBase;

/// Shows the league's cart at the gate. It looks once, when the home is entered, so it stands in the home's scene: the
/// facilities outlive that.
class LeagueTruckControl : public Component {
 public:
  Ref<Transform> target;   // the facility; without one it is looked for by
  std::string facilityId;  // its full id

 protected:
  void OnFirstFrame() override;

 private:
  Ref<FacilityBase> Cart(bool isNeeded) const;
};
