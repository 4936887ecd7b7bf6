#pragma once

/// Hands reminders to the phone.
class NotificationPushHelper {
 public:
  void SendNotification(const std::string& title, const std::string& content, int delay, int repeat, int isSound);
  void DeleteAllNotifications();
  void DismissAllNotifications();
};
