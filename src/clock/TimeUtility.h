#pragma once
#include "engine/files/text/Date.h"

/// The game clock. Time stamps are Unix seconds. A "local time stamp" also includes the offset of the device's time
/// zone, in whole hours.
class TimeUtility {
 public:
  static constexpr int MIN_TO_SECOND = 60;
  static constexpr int HOUR_TO_MIN = 60;
  static constexpr int HOUR_TO_SECOND = 3600;
  static constexpr int DAY_TO_SECOND = 86400;
  static constexpr int TICK_TO_SECOND = 10'000'000;
  static constexpr int64_t STAMP_1970_1_1 = 62'135'596'800;
  /// The Unix epoch as a local date, and as a UTC date.
  PROPERTY static Date START_TIME();
  PROPERTY static Date UTC_START_TIME();

  // ---- Current time.
  /// Returns the server's time plus CHEAT_TIME_OFFSET. The result is the same during a whole frame.
  static int GetTimeStamp();
  static void ResetCachedTimeStamp();
  /// Returns GetTimeStamp() plus the offset of the device's time zone, in seconds.
  static int GetTimeNow();
  static Date GetDateTimeNow();
  /// Returns the time of the device's own clock, which the player can change.
  static int64_t GetSystemUTCTime();
  /// Returns the device's time zone in hours. It is determined once and then stored, so that players can't gain a day
  /// by changing the zone.
  static int GetTimeZone();

  // ---- A time offset for testers, in seconds. It is stored on the device.
  static inline int CHEAT_TIME_OFFSET = 0;
  static void InitTimeOffset();
  /// Stores and applies a tester's time offset, in seconds.
  static void SaveTimeOffset(int time);
  /// Stores and applies a tester's time offset, in minutes.
  static void SaveMinuteOffset(int min);

  // ---- Days, weeks and months. Weeks start on Monday, but GetWeekDay() returns 0 for Sunday.
  static int DayToTimeStampUnit();
  /// Returns the local time stamp of today's midnight: Unix seconds plus the offset of the time zone. Saved data uses
  /// this value to identify a day.
  static int GetTimeStampDayStart();
  /// Returns the last midnight in the local time zone before `timeStamp`. Both are Unix seconds, not local time stamps.
  static int GetTimeStampDayStart(int timeStamp);
  static int GetTimeStampUtcDayStart(int timeStamp);
  /// Returns the seconds since local midnight.
  static int GetTimeStampOfDay();
  static int GetDayStartTimeUTC(int timestamp);
  static int GetDayTimeUTC(int hour, int minute, int timeNow);
  static bool IsNewDayUTC(int lastTimeStamp, int timestamp);
  /// Returns the number of full 24-hour periods since the time stamp.
  static int GetDaysSinceTimeStamp(int timestamp);
  /// Returns the time stamp of a weekday and time in UTC. The week is `offsetWeek` weeks after the week of `timeNow`.
  static int GetTimeSinceMondayUTC(int offsetWeek, int dayOfWeek, int hour, int minute, int timeNow);
  /// Returns the number of full weeks since the base date. If `period` is not 0, returns that number modulo `period`.
  static int GetWeekOffset(int period, Date baseDateTime, int timeNow);
  /// Returns a time stamp, not a duration: this day and time in the month of `timeNow`.
  static int GetTimeSinceThisMonthUTC(int dayOfMonth, int hour, int minute, int timeNow);

  static int GetWeekDay(int stamp);
  static int GetWeekDayUTC(int stamp);
  static int GetMonthDay(int timestamp);
  static int GetMonthDayUTC(int timestamp);
  static int GetDayHour(int timestamp);
  static int GetDayHourUTC(int timestamp);
  /// Returns the minute of the hour, from 0 to 59.
  static int GetDayHourMinute(int timestamp);
  /// Returns the minute of the hour, from 0 to 59.
  static int GetDayHourMinuteUTC(int timestamp);

  // ---- Dates. They are local, unless the name says UTC.
  static Date ConvertTimeSpanToDateTime(int64_t unixTimeStamp);
  /// Converts a time stamp to text, not text to a date.
  static std::string ConvertStringToDateTime(int64_t unixTimeStamp);
  static int GetTimeStampFromDateTime(Date dt);
  static int GetTimeStampFromDateTimeUTC(Date dt);
  /// Returns the time stamp of `dt` plus `day` days, or one day later if that time has passed.
  static int GetNextGivenTimeStamp(int day, Date dt);
  /// Returns the first time after `timeStamp` with the same time of day as `dt`. `timeStamp` must be at least `day`
  /// days after `dt`.
  static int GetNextGivenTimeStampByGivenTime(int timeStamp, int day, Date dt);
  static Date SafeParseDateTime(const std::string& str, Date defaultValue);

  // ---- Formatting.
  /// Returns date and time of day in UTC: "2024/01/31 08:05:00".
  static std::string TimeStampToStr_Date(int time);
  static std::string TimeStampToStr_HourMin(int timeMin);     // "1h5min"
  static std::string TimeStampToStr_HourMinSec(int time);     // "26:05:09"
  static std::string TimeStampToStr_MinSec(int timeStamp);    // "5:09"; full hours are dropped
  static std::string TimeStampToStr_SecMicro(int timeStamp);  // "9:25" for 9250 ms
  static std::string FormatActivityRecTime(int time);         // "2d", "01:05:09", "05:09"
  static std::string FormatActivityRecTimeV2(int time);       // "2d", "1h05m", "5m09s", "9s"

 private:
  static inline int _cachedTimeStamp = 0;  // 0: not cached
  static inline int _curFrameCount = -1;
};

class TimeUtilityLua {
 public:
  static std::string SecondsToTimeString(int seconds);    // "1h05m"
  static std::string SecondsToTimeStringV2(int seconds);  // "01:05:09"
};
