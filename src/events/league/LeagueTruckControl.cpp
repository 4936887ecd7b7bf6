#include "events/league/LeagueTruckControl.h"

#include "Activity.pb.h"
#include "engine/motion/skeletons/Skeleton.h"
#include "events/ActivityManager.h"
#include "events/league/LeagueManager.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"

void LeagueTruckControl::OnFirstFrame() {
  const auto league = ActivityManager::Instance()->GetActivity<LeagueManager>(ActivityManager::ROCKET_LEAGUE);
  const bool runs = league && (league->IsInOpenPeriod() || league->IsInRewardPeriod());
  const auto state = runs ? league->State() : Protocol::CLOSED;
  const bool isShown = state == Protocol::PREOPEN || state == Protocol::OPEN || state == Protocol::COMPLETED;

  const Ref<FacilityBase> cart = FindCart(isShown);
  if (!cart) return;
  target = cart->GetTransform();
  cart->SetVisible(isShown);
  if (!isShown) return;
  // Don't use Child(0): it may already be destroyed, because the facility loads its drawing again if its style changes.
  if (const auto skeleton = target->Object()->FindInTree<Skeleton>(In::WholeTree))
    skeleton->Play(state == Protocol::PREOPEN ? "idle1" : "idle2", true);
}

/// Returns the facility of the cart. Creates the facility only if `createIfMissing` is true, because release builds
/// don't contain its pictures.
Ref<FacilityBase> LeagueTruckControl::FindCart(bool createIfMissing) const {
  if (target) return target->Object()->Get<FacilityBase>();
  if (facilityId.empty()) return nullptr;
  const auto regions = RegionManager::Instance();
  return createIfMissing ? regions->EnsureFacilityPrepared(facilityId) : regions->FindFacilityByGUID(facilityId, true);
}
