#pragma once

/// Passes reminders to the phone's operating system.
class NotificationPushHelper {
 public:
  void SendNotification(const std::string& title, const std::string& content, int delay, int isDaily, int isSound);
  /// Cancels the scheduled notifications.
  void DeleteAllNotifications();
  /// Removes the notifications that are already shown.
  void DismissAllNotifications();
};
