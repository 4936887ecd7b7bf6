/*
 * Finds a notification by its Name, not by its numeric ID.
 */
#include "config/sheets/player/NotificationSheet.h"

Shared<const NotificationData> NotificationSheet::GetNotificationData(const std::string& Name) const {
  return Find(Name);
}
