#include "services/reminders/NotificationPushHelper.h"

#include "engine/devices/Notifications.h"

void NotificationPushHelper::SendNotification(const std::string& title, const std::string& content, int delay,
                                              int isDaily, int isSound) {
  const bool heard = isSound == 1;
  Notifications::Plan({.id = Notifications::NewId(),
                       .delay = delay,
                       .title = title,
                       .message = content,
                       .ticker = content,
                       .sound = heard,
                       .vibration = heard,
                       .light = true,
                       .smallIcon = "message",
                       .largeIcon = "app_icon",
                       .tint = {0, 0.6f, 1, 1},
                       .important = true,
                       .daily = isDaily == 1});
}

void NotificationPushHelper::DeleteAllNotifications() { Notifications::CancelPlanned(); }
void NotificationPushHelper::DismissAllNotifications() { Notifications::CancelShown(); }
