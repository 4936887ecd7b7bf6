#include "events/trip/map/HawaiiTripPopBonus.h"

#include "engine/core/objects/SceneObject.h"

void HawaiiTripPopBonus::PopCloud() {
  Log::Info("PopBonus{0}", Object()->Name());
  PopPanel();
}

void HawaiiTripPopBonus::SetNewPopData() { SetBonus(); }
