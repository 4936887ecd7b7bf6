#include "events/trip/map/HawaiiTripZoneRenderer.h"

#include "engine/core/objects/SceneObject.h"
#include "engine/draw/Drawing.h"
#include "engine/motion/tweens/Easing.h"
#include "events/trip/HawaiiTripSceneManager.h"

void HawaiiTripZoneRenderer::OnFirstFrame() {
  ZoneMat = Object()->Get<Drawing>()->EnsureOwnMaterial();
  AlphaFloatsID = Params::Of("_AlphaFloats");
  hawaiiTripZones = HawaiiTripSceneManager::Instance()->HawaiiTripZones;
  alphas.assign(hawaiiTripZones.size(), 1);
  ZoneMat->SetFloats(AlphaFloatsID, alphas);
}

void HawaiiTripZoneRenderer::OnLateFrame() {
  bool changed = false;
  for (size_t i = 0; i < hawaiiTripZones.size(); ++i) {
    UpdateAlpha(*hawaiiTripZones[i]);
    const float alpha = hawaiiTripZones[i]->Alpha;
    changed |= std::exchange(alphas[i], alpha) != alpha;
  }
  if (changed) ZoneMat->SetFloats(AlphaFloatsID, alphas);
}

void HawaiiTripZoneRenderer::UpdateAlpha(HawaiiTripZone& zone) {
  const float target = zone.IsActive() ? 1 : 0;
  if (std::abs(zone.Alpha - target) <= TOLERANCE) return;
  zone.Alpha = SmoothDamp(zone.Alpha, target, zone.AlphaVec, smoothTime, Clock::Delta());
  if (!zone.IsActive() && zone.Alpha < TOLERANCE) zone.Alpha = 0;
}
