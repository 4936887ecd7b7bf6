#pragma once
#include "engine/draw/materials/Material.h"
#include "events/trip/map/HawaiiTripZone.h"

/// The picture of all clouds, whose shader weighs each zone.
class HawaiiTripZoneRenderer : public Component {
 public:
  static constexpr float TOLERANCE = 0.01f;
  static constexpr float smoothTime = 1;  // in seconds

  Asset<Material> ZoneMat;
  std::vector<Ref<HawaiiTripZone>> hawaiiTripZones;
  std::vector<float> alphas;
  ParamKey AlphaFloatsID = 0;

 protected:
  void OnFirstFrame() override;
  void OnLateFrame() override;

 private:
  static void Fade(HawaiiTripZone& zone);
};
