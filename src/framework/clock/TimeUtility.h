#pragma once
#include "engine/files/text/Date.h"

/// The game clock. A time stamp counts Unix seconds; a shifted one has the device's zone added, in whole hours.
class TimeUtility {
 public:
  static constexpr int MIN_TO_SECOND = 60;
  static constexpr int HOUR_TO_MIN = 60;
  static constexpr int HOUR_TO_SECOND = 3600;
  static constexpr int DAY_TO_SECOND = 86400;
  static constexpr int TICK_TO_SECOND = 10'000'000;
  static constexpr int64_t STAMP_1970_1_1 = 62'135'596'800;
  /// The Unix epoch in local time, and in UTC.
  PROPERTY static Date START_TIME();
  PROPERTY static Date UTC_START_TIME();

  // ---- Now.
  /// By the server's clock, with the testers' offset. The same all through a frame.
  static int GetTimeStamp();
  static void ResetCachedTimeStamp();
  /// Shifted.
  static int GetTimeNow();
  static Date GetDateTimeNow();
  /// The device's own clock, which the player can set.
  static int64_t GetSystemUTCTime();
  /// Found once and kept on the device, so that changing the zone gains nobody a day.
  static int GetTimeZone();

  // ---- The testers' offset, in seconds. It is kept on the device.
  static inline int CHEAT_TIME_OFFSET = 0;
  static void InitTimeOffset();
  static void SaveTimeOffset(int time);
  static void SaveMinuteOffset(int min);

  // ---- Days, weeks and months. Weeks run from Monday; week days count from Sunday, 0.
  static int DayToTimeStampUnit();
  /// Today's local midnight, shifted: the form in which saved data names a day.
  static int GetTimeStampDayStart();
  /// The local midnight before it, not shifted.
  static int GetTimeStampDayStart(int timeStamp);
  static int GetTimeStampUtcDayStart(int timeStamp);
  /// Seconds since the local midnight.
  static int GetTimeStampOfDay();
  static int GetDayStartTimeUTC(int timestamp);
  static int GetDayTimeUTC(int hour, int minute, int timeNow);
  static bool IsNewDayUTC(int lastTimeStamp, int timestamp);
  /// Whole spans of 24 hours.
  static int GetDaysSinceTimeStamp(int timestamp);
  /// That day and time of the week that lies offsetWeek weeks after the one of timeNow.
  static int GetTimeSinceMondayUTC(int offsetWeek, int dayOfWeek, int hour, int minute, int timeNow);
  /// Whole weeks since the base date, within the period unless that is 0.
  static int GetWeekOffset(int period, Date baseDateTime, int timeNow);
  static int GetTimeSinceThisMonthUTC(int dayOfMonth, int hour, int minute, int timeNow);

  static int GetWeekDay(int stamp);
  static int GetWeekDayUTC(int stamp);
  static int GetMonthDay(int timestamp);
  static int GetMonthDayUTC(int timestamp);
  static int GetDayHour(int timestamp);
  static int GetDayHourUTC(int timestamp);
  static int GetDayHourMinute(int timestamp);
  static int GetDayHourMinuteUTC(int timestamp);

  // ---- Dates; local ones unless the name says otherwise.
  static Date ConvertTimeSpanToDateTime(int64_t unixTimeStamp);
  static std::string ConvertStringToDateTime(int64_t unixTimeStamp);
  static int GetTimeStampFromDateTime(Date dt);
  static int GetTimeStampFromDateTimeUTC(Date dt);
  /// So many days after the date, and one more when that is past.
  static int GetNextGivenTimeStamp(int day, Date dt);
  /// The date's time of day on the day that follows timeStamp.
  static int GetNextGivenTimeStampByGivenTime(int timeStamp, int day, Date dt);
  static Date SafeParseDateTime(const std::string& str, Date defaultValue);

  // ---- Texts.
  static std::string TimeStampToStr_Date(int time);
  static std::string TimeStampToStr_HourMin(int timeMin);     // "1h5min"
  static std::string TimeStampToStr_HourMinSec(int time);     // "26:05:09"
  static std::string TimeStampToStr_MinSec(int timeStamp);    // "5:09", without the hours
  static std::string TimeStampToStr_SecMicro(int timeStamp);  // of milliseconds: "9:25"
  static std::string FormatActivityRecTime(int time);         // "2d", "01:05:09", "05:09"
  static std::string FormatActivityRecTimeV2(int time);       // "2d", "1h05m", "5m09s", "9s"

 private:
  static inline int _cachedTimeStamp = 0;  // 0: none
  static inline int _curFrameCount = -1;
};

class TimeUtilityLua {
 public:
  static std::string SecondsToTimeString(int seconds);    // "1h05m"
  static std::string SecondsToTimeStringV2(int seconds);  // "01:05:09"
};
