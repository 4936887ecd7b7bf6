#include "events/AttribHelper.h"

#include "clock/TimeUtility.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructActivityBase.h"
#include "events/dare/InfiniteLevelActivity.h"
#include "events/trip/HawaiiTripManager.h"
#include "player/UserInfoManager.h"

int64_t AttribHelper::GetAttrib(AttribType type) {
  auto player = Tessel::Construct::UserInfoManager::Instance();
  switch (type) {
    case AttribType::Level:
      return std::max(player->Info.Level(), 0);
    case AttribType::Star:
      return player->Star();
    case AttribType::RegDays:
      return TimeUtility::GetDaysSinceTimeStamp(player->Info.RegTime);
    case AttribType::Disc: {
      Ref<InfiniteLevelActivity> endless = InfiniteLevelActivity::Instance();
      return endless ? endless->Data.DiscCount : 0;
    }
    case AttribType::ChapDay:
      return player->GetCurrentChapDay();
    case AttribType::QuestFin:
      return 1;
    case AttribType::Drives:
      return HawaiiTripManager::HasEverStartedDrive();
    case AttribType::Undecked:
      return ConstructActivityBase::CountUnboughtDecorations(ActivityManager::CONSTRUCT_LUNARFESTIVAL_2020);
    default:
      return 0;
  }
}

bool AttribHelper::Test(int64_t src, int64_t target, AttribOp op) {
  switch (op) {
    case AttribOp::Gt:
      return src > target;
    case AttribOp::Ge:
    case AttribOp::Acc:
      return src >= target;
    case AttribOp::Lt:
      return src < target;
    case AttribOp::Le:
      return src <= target;
    case AttribOp::Eq:
      return src == target;
    default:
      return false;
  }
}

bool AttribHelper::IsAccCategory(AttribOp op) { return op == AttribOp::Acc; }
