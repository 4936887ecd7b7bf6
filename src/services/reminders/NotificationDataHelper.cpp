#include "services/reminders/NotificationDataHelper.h"

#include "config/sheets/player/NotificationSheet.h"
#include "engine/files/text/Text.h"
#include "framework/clock/TimeUtility.h"
#include "framework/random/TesselRandom.h"
#include "player/UserInfoManager.h"
#include "services/reminders/NotificationConditionBase.h"
#include "services/reminders/NotificationManager.h"
#include "ui/TranslateManager.h"

namespace {

using Helper = NotificationDataHelper;
constexpr int None = -1;

/// A faulty row ends its own turn only.
int Number(std::string_view text) { return TryParse<int>(text).value(); }
NotificationTimeMode ModeOf(const NotificationData& data) {
  return TryParseEnum<NotificationTimeMode>(data.TimeMode).value();
}

/// Today by the game's clock, for the device's date may be wrong. None for anything but "HHmm".
std::optional<Date> TodayAt(std::string_view hourMinute) {
  const auto time = Date::Read(hourMinute, "HHmm");
  if (!time) return std::nullopt;
  const Date now = TimeUtility::GetDateTimeNow();
  return Date(now.Year(), now.Month(), now.Day(), time->Hour(), time->Minute());
}

int UntilGivenDay(const std::string& dayAndTime, int now) {
  const auto parts = Split(dayAndTime, '/');
  const auto time = parts.size() == 2 ? TodayAt(parts[1]) : std::nullopt;
  return time ? TimeUtility::GetNextGivenTimeStamp(Number(parts[0]), *time) - now : None;
}

int UntilNext(const std::string& dayAndTime, int now) {
  const auto time = TodayAt(dayAndTime.substr(dayAndTime.find('/') + 1));
  if (!time) return None;
  const int left = TimeUtility::GetTimeStampFromDateTime(*time) - now;
  return left < 0 ? left + Helper::DAY_TO_SECOND : left;
}

/// The sheet's date is in UTC.
int UntilDate(const std::string& text, int now) {
  const auto date = Date::Read(text, "yyyy/MM/dd/HH/mm/ss");
  if (!date) return None;
  return TimeUtility::GetTimeStampFromDateTimeUTC(*date) - now;
}

/// Seconds after local midnight.
int TimeOfDay(const NotificationData& data) {
  const int due = TimeUtility::GetTimeStamp() + Helper::GetNotifyTime(data);
  return due - TimeUtility::GetTimeStampDayStart(due);
}

int Bound(const std::string& hourMinute) {
  const auto parts = Split(hourMinute, '/');
  return Number(parts[0]) * Helper::HOUR_TO_SECOND + Number(parts[1]) * Helper::MIN_TO_SECOND;
}

}  // namespace

int NotificationDataHelper::GetNotifyTime(const NotificationData& data) {
  const int now = TimeUtility::GetTimeStamp();
  switch (ModeOf(data)) {
    case NotificationTimeMode::Delay:
      return Number(data.NotifyTime) * HOUR_TO_SECOND;
    case NotificationTimeMode::NextTime:
    case NotificationTimeMode::Repeat:
      return UntilGivenDay(data.NotifyTime, now);
    case NotificationTimeMode::GivenTime:
      return UntilDate(data.NotifyTime, now);
    case NotificationTimeMode::FullLifeTime:
      return Tessel::Construct::UserInfoManager::Instance()->GetFullLifeTime();
    case NotificationTimeMode::DailyReward:
      return UntilNext(data.NotifyTime, now);
    case NotificationTimeMode::PvEActivityEnd:
    case NotificationTimeMode::PvEActivityStart:
      break;
  }
  return None;
}

int NotificationDataHelper::GetRepeat(const NotificationData& data) {
  const NotificationTimeMode mode = ModeOf(data);
  return mode == NotificationTimeMode::Repeat || mode == NotificationTimeMode::DailyReward;
}

std::string NotificationDataHelper::GetTitle(const NotificationData& data) {
  return TranslateManager::Instance()->Translate(data.Title);
}

std::string NotificationDataHelper::GetContent(const NotificationData& data) {
  const auto contents = GetAllContents(data);
  const auto mode = TryParseEnum<NotificationContentMode>(data.ContentMode);
  if (contents.empty() || !mode) return "";
  const bool drawn = mode == NotificationContentMode::Random;
  const int at = drawn ? MarlowFramework::TesselRandom::Range(0, static_cast<int>(contents.size())) : 0;
  return TranslateManager::Instance()->Translate(contents[static_cast<size_t>(at)]);
}

std::vector<std::string> NotificationDataHelper::GetAllContents(const NotificationData& data) {
  std::vector<std::string> all;
  for (const std::string* content : {&data.Content1, &data.Content2, &data.Content3}) {
    if (content->empty()) break;
    all.push_back(*content);
  }
  return all;
}

bool NotificationDataHelper::IsInDisableTime(const NotificationData& data) {
  const auto& [evening, morning] = NotificationManager::DisableNotificationTime;
  const int time = TimeOfDay(data);
  return time >= Bound(evening) || time <= Bound(morning);
}

int NotificationDataHelper::IsSound(const NotificationData& data) {
  const auto& [evening, morning] = NotificationManager::MuteNotificationTime;
  const int time = TimeOfDay(data);
  return time == 0 || (time >= Bound(morning) && time <= Bound(evening));
}

bool NotificationDataHelper::IfPassConditions(const NotificationData& data) {
  for (const std::string* condition : {&data.Condition1, &data.Condition2, &data.Condition3})
    if (!NotificationConditionBase::CreateCondition(*condition)->CheckCondition()) return false;
  return true;
}

std::string NotificationDataHelper::ToString(const NotificationData& data) {
  return Format("NotificationData:[ID:{0},Name:{1},TimeMode:{2},Title:{3}", data.ID, data.Name, data.TimeMode,
                data.Title);
}
