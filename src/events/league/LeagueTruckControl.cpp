#include "events/league/LeagueTruckControl.h"

#include "Activity.pb.h"
#include "engine/motion/skeletons/Skeleton.h"
#include "events/ActivityManager.h"
#include "events/league/LeagueManager.h"
#include "home/scene/facilities/FacilityBase.h"
#include "home/scene/regions/RegionManager.h"

void LeagueTruckControl::OnFirstFrame() {
  Ref<FacilityBase> cart;
  if (target)
    cart = target->Object()->Get<FacilityBase>();
  else if (!facilityId.empty())
    cart = RegionManager::Instance()->EnsureFacilityPrepared(facilityId);
  if (!cart) return;
  target = cart->Place();

  const auto league = ActivityManager::Instance()->GetActivity<LeagueManager>(ActivityManager::ROCKET_LEAGUE);
  const bool runs = league && (league->IsInOpenPeriod() || league->IsInRewardPeriod());
  const auto state = runs ? league->State() : Protocol::CLOSED;
  const bool isShown = state == Protocol::PREOPEN || state == Protocol::OPEN || state == Protocol::COMPLETED;
  cart->SetVisible(isShown);
  if (!isShown || target->Object()->ChildCount() == 0) return;
  if (const auto skeleton = target->Object()->Child(0)->Get<Skeleton>())
    skeleton->Play(state == Protocol::PREOPEN ? "idle1" : "idle2", true);
}
