#pragma once
#include "config/RowSheet.h"

class NotificationData : public TamberUtils::CSVData {
 public:
  int ID = 0;
  std::string Name;
  int NotifyPriority = 0;  // of two that fall close together, the higher is sent
  std::string TimeMode;    // a name of NotificationTimeMode
  std::string NotifyTime;  // in the form of that mode
  std::string Condition1;  // such as currentlevel(5), and all three must hold
  std::string Condition2;
  std::string Condition3;
  std::string Sound;
  std::string Icon;
  std::string Title;        // a text id, as the contents are
  std::string ContentMode;  // Default or Random
  std::string Content1;
  std::string Content2;
  std::string Content3;
};

/// What the phone shows while the game is closed.
class NotificationSheet : public KeyedSheet<NotificationData, &NotificationData::Name> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Notification/Notification";
  NotificationSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const NotificationData> GetNotificationData(const std::string& Name) const;
};
