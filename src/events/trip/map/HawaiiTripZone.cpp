#include "events/trip/map/HawaiiTripZone.h"

#include "engine/core/objects/Transform.h"
#include "events/trip/HawaiiTripSceneManager.h"

void HawaiiTripZone::OnWake() { Reset(); }

void HawaiiTripZone::Reset() {
  _isActive = true;
  Alpha = 1;
}

void HawaiiTripZone::Unlock(bool speedUp, Callback<void()> onComplete) {
  onComplete();
  _isActive = false;
  if (!speedUp) HawaiiTripSceneManager::Instance()->GetHawaiiTripZoneFX(GetTransform()->Position());
}
