#pragma once

class NotificationData;

enum class NotificationTimeMode {
  Delay,
  NextTime,
  Repeat,
  GivenTime,
  FullLifeTime,
  DailyReward,
  PvEActivityEnd,
  PvEActivityStart,
  Letter  // as NextTime, but not before the next daily letter has come
};
enum class NotificationContentMode { Default, Random };

/// When a reminder comes, and what it says.
class NotificationDataHelper {
 public:
  static constexpr int MIN_TO_SECOND = 60;
  static constexpr int HOUR_TO_SECOND = 3600;
  static constexpr int DAY_TO_SECOND = 86400;

  /// Seconds from now; -1 for one that cannot come.
  static int GetNotifyTime(const NotificationData& data);
  /// 1: again every day.
  static int GetRepeat(const NotificationData& data);
  static std::string GetTitle(const NotificationData& data);
  static std::string GetContent(const NotificationData& data);
  static std::vector<std::string> GetAllContents(const NotificationData& data);
  /// It would come at night.
  static bool IsInDisableTime(const NotificationData& data);
  static bool IfPassConditions(const NotificationData& data);
  /// 1 by day; early and late a reminder comes without a sound.
  static int IsSound(const NotificationData& data);
  static std::string ToString(const NotificationData& data);
};
