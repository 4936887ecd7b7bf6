#pragma once
#include "config/RowSheet.h"

class NotificationData : public TamberUtils::CSVData {
 public:
  int ID = 0;
  std::string Name;
  /// If two notifications are due at almost the same time, only the one with the higher priority is sent.
  int NotifyPriority = 0;
  std::string TimeMode;    // name of a NotificationTimeMode
  std::string NotifyTime;  // the format depends on TimeMode
  std::string Condition1;  // for example "currentlevel(5)"; all three conditions must be true
  std::string Condition2;
  std::string Condition3;
  std::string Sound;
  std::string Icon;
  std::string Title;        // text id, like the contents
  std::string ContentMode;  // "Default" or "Random"
  std::string Content1;
  std::string Content2;
  std::string Content3;
};

/// Notifications that the phone shows while the game is closed.
class NotificationSheet : public KeyedSheet<NotificationData, &NotificationData::Name> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Notification/Notification";
  NotificationSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const NotificationData> GetNotificationData(const std::string& Name) const;
};
