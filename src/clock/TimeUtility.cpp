#include "clock/TimeUtility.h"

#include "clock/UnbiasedTime.h"
#include "engine/files/text/Text.h"
#include "framework/storage/TamberPlayerPref.h"

using TamberUtils::TamberPlayerPref;

namespace {

constexpr const char* ZoneKey = "PROFILE_TIME_ZONE";
constexpr const char* OffsetKey = "PROFILE_DAY_OFFSET";
constexpr int UnknownZone = 24;

int ZoneSeconds() { return TimeUtility::GetTimeZone() * TimeUtility::HOUR_TO_SECOND; }
int IsoWeekDay(int weekDay) { return weekDay == 0 ? 7 : weekDay; }
int SecondsBetween(Date from, Date to) { return static_cast<int>((to.Ticks() - from.Ticks()) / Clock::TicksPerSecond); }

struct Duration {
  explicit Duration(int time) : hours(time / 3600), minutes(time / 60 % 60), seconds(time % 60) {}
  int hours, minutes, seconds;
};

}  // namespace

Date TimeUtility::START_TIME() { return Date::LocalFromUnix(0); }

Date TimeUtility::UTC_START_TIME() { return Date::UtcFromUnix(0); }

// ---- Current time.

int TimeUtility::GetTimeStamp() {
  // Get the clock before checking the cached time. The first call of Instance() creates the clock, which reads
  // CHEAT_TIME_OFFSET and clears the cached time.
  Ref<UnbiasedTime> clock = UnbiasedTime::Instance();
  if (_cachedTimeStamp == 0 || _curFrameCount != Clock::Frame()) {
    _cachedTimeStamp = static_cast<int>(clock->GetUnbiasedTimeNow());
    _curFrameCount = Clock::Frame();
  }
  return _cachedTimeStamp + CHEAT_TIME_OFFSET;
}

void TimeUtility::ResetCachedTimeStamp() { _cachedTimeStamp = 0; }

int TimeUtility::GetTimeNow() { return GetTimeStamp() + ZoneSeconds(); }

Date TimeUtility::GetDateTimeNow() { return ConvertTimeSpanToDateTime(GetTimeStamp()); }

int64_t TimeUtility::GetSystemUTCTime() { return Clock::UtcTicks() / TICK_TO_SECOND - STAMP_1970_1_1; }

int TimeUtility::GetTimeZone() {
  int zone = TamberPlayerPref::GetInt("", ZoneKey, UnknownZone);
  if (zone != UnknownZone) return zone;
  zone = Clock::ZoneHours(Date::UtcFromUnix(GetTimeStamp()).Ticks());
  TamberPlayerPref::SaveInt("", ZoneKey, zone);
  return zone;
}

void TimeUtility::InitTimeOffset() { CHEAT_TIME_OFFSET = TamberPlayerPref::GetInt("", OffsetKey, 0); }

void TimeUtility::SaveTimeOffset(int time) {
  TamberPlayerPref::SaveInt("", OffsetKey, time);
  CHEAT_TIME_OFFSET = time;
}

void TimeUtility::SaveMinuteOffset(int min) { SaveTimeOffset(min * MIN_TO_SECOND); }

// ---- Days, weeks and months.

int TimeUtility::DayToTimeStampUnit() { return DAY_TO_SECOND; }

int TimeUtility::GetTimeStampDayStart() { return GetTimeStampUtcDayStart(GetTimeNow()); }

int TimeUtility::GetTimeStampDayStart(int timeStamp) {
  int zone = ZoneSeconds();
  return GetTimeStampUtcDayStart(timeStamp + zone) - zone;
}

int TimeUtility::GetTimeStampUtcDayStart(int timeStamp) { return timeStamp / DAY_TO_SECOND * DAY_TO_SECOND; }

int TimeUtility::GetTimeStampOfDay() { return GetTimeNow() - GetTimeStampDayStart(); }

int TimeUtility::GetDayStartTimeUTC(int timestamp) {
  return timestamp - (timestamp % DAY_TO_SECOND + DAY_TO_SECOND) % DAY_TO_SECOND;
}

int TimeUtility::GetDayTimeUTC(int hour, int minute, int timeNow) {
  return GetDayStartTimeUTC(timeNow) + hour * HOUR_TO_SECOND + minute * MIN_TO_SECOND;
}

bool TimeUtility::IsNewDayUTC(int lastTimeStamp, int timestamp) {
  return GetDayStartTimeUTC(lastTimeStamp) != GetDayStartTimeUTC(timestamp);
}

int TimeUtility::GetDaysSinceTimeStamp(int timestamp) { return (GetTimeStamp() - timestamp) / DAY_TO_SECOND; }

int TimeUtility::GetTimeSinceMondayUTC(int offsetWeek, int dayOfWeek, int hour, int minute, int timeNow) {
  int days = 7 * offsetWeek + IsoWeekDay(dayOfWeek) - IsoWeekDay(GetWeekDayUTC(timeNow));
  return GetDayTimeUTC(hour, minute, timeNow) + days * DAY_TO_SECOND;
}

int TimeUtility::GetWeekOffset(int period, Date baseDateTime, int timeNow) {
  int weeks = (GetDayStartTimeUTC(timeNow) - GetTimeStampFromDateTimeUTC(baseDateTime)) / DAY_TO_SECOND / 7;
  return period == 0 ? weeks : weeks % period;
}

int TimeUtility::GetTimeSinceThisMonthUTC(int dayOfMonth, int hour, int minute, int timeNow) {
  return GetDayTimeUTC(hour, minute, timeNow) + (dayOfMonth - GetMonthDayUTC(timeNow)) * DAY_TO_SECOND;
}

int TimeUtility::GetWeekDay(int stamp) { return ConvertTimeSpanToDateTime(stamp).WeekDay(); }

int TimeUtility::GetWeekDayUTC(int stamp) { return Date::UtcFromUnix(stamp).WeekDay(); }

int TimeUtility::GetMonthDay(int timestamp) { return ConvertTimeSpanToDateTime(timestamp).Day(); }

int TimeUtility::GetMonthDayUTC(int timestamp) { return Date::UtcFromUnix(timestamp).Day(); }

int TimeUtility::GetDayHour(int timestamp) { return ConvertTimeSpanToDateTime(timestamp).Hour(); }

int TimeUtility::GetDayHourUTC(int timestamp) { return Date::UtcFromUnix(timestamp).Hour(); }

int TimeUtility::GetDayHourMinute(int timestamp) { return ConvertTimeSpanToDateTime(timestamp).Minute(); }

int TimeUtility::GetDayHourMinuteUTC(int timestamp) { return Date::UtcFromUnix(timestamp).Minute(); }

// ---- Dates.

Date TimeUtility::ConvertTimeSpanToDateTime(int64_t unixTimeStamp) { return START_TIME().AddSeconds(unixTimeStamp); }

std::string TimeUtility::ConvertStringToDateTime(int64_t unixTimeStamp) {
  return ConvertTimeSpanToDateTime(unixTimeStamp).Text("yyyy/MM/dd HH:mm:ss:ffff");
}

int TimeUtility::GetTimeStampFromDateTime(Date dt) { return SecondsBetween(START_TIME(), dt); }

int TimeUtility::GetTimeStampFromDateTimeUTC(Date dt) { return SecondsBetween(UTC_START_TIME(), dt); }

int TimeUtility::GetNextGivenTimeStamp(int day, Date dt) {
  int given = GetTimeStampFromDateTime(dt) + day * DAY_TO_SECOND;
  return given < GetTimeStamp() ? given + DAY_TO_SECOND : given;
}

int TimeUtility::GetNextGivenTimeStampByGivenTime(int timeStamp, int day, Date dt) {
  int given = GetTimeStampFromDateTime(dt) + day * DAY_TO_SECOND;
  return given + ((timeStamp - given) / DAY_TO_SECOND + 1) * DAY_TO_SECOND;
}

Date TimeUtility::SafeParseDateTime(const std::string& str, Date defaultValue) {
  if (str.empty()) return defaultValue;
  std::optional<Date> date = Date::ReadAny(str);
  if (!date) Log::Error("Error: parse dateTime from string fail: {0}", str);
  return date.value_or(defaultValue);
}

// ---- Formatting.

std::string TimeUtility::TimeStampToStr_Date(int time) { return Date::UtcFromUnix(time).Text(); }

std::string TimeUtility::TimeStampToStr_HourMin(int timeMin) {
  if (timeMin < HOUR_TO_MIN) return Format("{0}min", timeMin);
  int hours = timeMin / HOUR_TO_MIN, minutes = timeMin % HOUR_TO_MIN;
  return minutes == 0 ? Format("{0}h", hours) : Format("{0}h{1}min", hours, minutes);
}

std::string TimeUtility::TimeStampToStr_HourMinSec(int time) {
  Duration span(time);
  return Format("{0:D2}:{1:D2}:{2:D2}", span.hours, span.minutes, span.seconds);
}

std::string TimeUtility::TimeStampToStr_MinSec(int timeStamp) {
  Duration span(timeStamp);
  return Format("{0}:{1:D2}", span.minutes, span.seconds);
}

std::string TimeUtility::TimeStampToStr_SecMicro(int timeStamp) {
  return Format("{0}:{1:D2}", timeStamp / 1000 % 60, timeStamp % 1000 / 10);
}

std::string TimeUtility::FormatActivityRecTime(int time) {
  if (time > DAY_TO_SECOND) return Format("{0}d", time / DAY_TO_SECOND);
  if (time >= HOUR_TO_SECOND) return TimeStampToStr_HourMinSec(time);
  Duration span(std::max(time, 0));
  return Format("{0:D2}:{1:D2}", span.minutes, span.seconds);
}

std::string TimeUtility::FormatActivityRecTimeV2(int time) {
  if (time > DAY_TO_SECOND) return Format("{0}d", time / DAY_TO_SECOND);
  Duration span(std::max(time, 0));
  if (span.hours > 0) return Format("{0}h{1:D2}m", span.hours, span.minutes);
  return span.minutes > 0 ? Format("{0}m{1:D2}s", span.minutes, span.seconds) : Format("{0}s", span.seconds);
}

std::string TimeUtilityLua::SecondsToTimeString(int seconds) { return TimeUtility::FormatActivityRecTimeV2(seconds); }

std::string TimeUtilityLua::SecondsToTimeStringV2(int seconds) { return TimeUtility::FormatActivityRecTime(seconds); }
