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
  Letter  // at a given time of a given day, but not before the next daily reward is available
};
enum class NotificationContentMode { Default, Random };

/// Calculates when a reminder comes, and what it says.
class NotificationDataHelper {
 public:
  static constexpr int MIN_TO_SECOND = 60;
  static constexpr int HOUR_TO_SECOND = 3600;
  static constexpr int DAY_TO_SECOND = 86400;

  /// Returns the seconds from now, or -1 if the reminder can't come.
  static int GetNotifyTime(const NotificationData& data);
  /// Returns 1 if the reminder is repeated every day, otherwise 0.
  static int GetRepeat(const NotificationData& data);
  static std::string GetTitle(const NotificationData& data);
  static std::string GetContent(const NotificationData& data);
  /// Returns the text ids of all contents. GetContent() chooses one and translates it.
  static std::vector<std::string> GetAllContents(const NotificationData& data);
  /// Returns true if the reminder would come at night.
  static bool IsInDisableTime(const NotificationData& data);
  static bool IfPassConditions(const NotificationData& data);
  /// Returns 1 if the reminder comes with a sound. Early in the morning and late in the evening, it has none (0).
  static int IsSound(const NotificationData& data);
  static std::string ToString(const NotificationData& data);
};
