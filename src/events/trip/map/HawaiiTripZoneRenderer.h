#pragma once
#include "engine/draw/materials/Material.h"
#include "events/trip/map/HawaiiTripZone.h"

/// Draws the clouds of all zones as one image. Its shader gets the opacity of each zone.
class HawaiiTripZoneRenderer : public Component {
 public:
  static constexpr float TOLERANCE = 0.01f;
  static constexpr float smoothTime = 1;  // approximate time in seconds for a zone to fade

  Asset<Material> ZoneMat;
  std::vector<Ref<HawaiiTripZone>> hawaiiTripZones;
  std::vector<float> alphas;
  ParamKey AlphaFloatsID = 0;

 protected:
  void OnFirstFrame() override;
  void OnLateFrame() override;

 private:
  static void UpdateAlpha(HawaiiTripZone& zone);
};
