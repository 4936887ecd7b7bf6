#include "home/story/actions/RegionActions.h"

#include "framework/MarlowEventManager.h"
#include "home/scene/UnLockRegionEvent.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/Region.h"
#include "home/scene/regions/RegionManager.h"

using MarlowFramework::MarlowEventManager;

void UnlockRegion::Enter() {
  RegionManager::Instance()->UnlockRegion(regionId);
  MarlowEventManager::instance()->Raise(UnLockRegionEvent(regionId));
  Finish();
}

void RegionColor::Enter() {
  _region = RegionManager::Instance()->FindRegionByGUID(RegionGUID);
  if (!_region) return WarnAndFinish("region", RegionGUID);
  ReplaceOthersInRegion();
  if (IsImmediate) Apply(TargetColorMulti);
}

/// Finishes other actions that change the same region. Two actions at the same time would never reach their target
/// values.
void RegionColor::ReplaceOthersInRegion() {
  std::erase_if(_runningActions, [this](const Ref<RegionColor>& other) {
    if (other && other->_region != _region) return false;
    if (other && other != this) other->Finish();
    return true;
  });
  _runningActions.push_back(this);
}

void RegionColor::Step() {
  constexpr float Pace = 10, NearEnough = 0.01f;
  if (!_region) return Finish();
  const float multi = Lerp(_region->ColorMultiIntensity, TargetColorMulti, Clock::Delta() * Pace * TimeScale);
  Apply(std::abs(multi - TargetColorMulti) < NearEnough ? TargetColorMulti : multi);
}

void RegionColor::Apply(float multi) {
  _region->ColorMultiIntensity = multi;
  _region->RefreshFacilityColor();
  FinishIf(multi == TargetColorMulti);
}

void ActorNightSetting::Enter() {
  if (IsNight && IsDayWhenScreenplayOver) {
    if (NightControl::IsNight()) return Finish();
    WatchScreenplayEnd();
  }
  if (IsNight) {
    NightControl::NightOpenEvent e;
    e.depth = depth;
    e.duration = duration;
    e.factor = factor;
    MarlowEventManager::instance()->Raise(e);
  } else {
    NightControl::HideEventNight();
    NightControl::NightCloseEvent e;
    e.duration = duration;
    MarlowEventManager::instance()->Raise(e);
  }
  Finish();
}

void ActorNightSetting::OnScreenplayEnd(bool) {
  NightControl::NightCloseEvent e;
  e.duration = duration;
  MarlowEventManager::instance()->Raise(e);
}

void ActorNightLampSwitch::Enter() {
  if (Ref<FacilityBase> facility = EnsureFacility(FacilityId)) facility->SwitchLamp(IsLampOn);
  Finish();
}
