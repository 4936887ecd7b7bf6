#pragma once
#include <string>
#include <vector>

#include "engine/core/Maths.h"

namespace engine {

/// A notification as the phone shows it.
struct Notification {
  int id = 0;
  int64_t delay = 0;  // seconds from now until the phone shows it
  std::string title, message, ticker;
  bool sound = false, vibration = false, light = false;
  std::string smallIcon, largeIcon;
  Colour tint;
  bool exact = false, important = false, daily = false;
};

/// Stub of the phone's local notifications, which appear while the game is closed. Planned notifications are stored in
/// "Devices/notifications.json" in the persistent folder.
class Notifications {
 public:
  /// Returns a new id. It's never used again, even after a restart.
  static int NewId();
  static void Plan(const Notification& notification);
  static void CancelPlanned();
  /// Removes the notifications that the phone is showing.
  static void CancelShown();

  struct PlannedNotification {
    int64_t time = 0;  // Unix seconds, by the device's clock
    Notification what;
  };
  struct Kept {
    int lastId = 0;
    std::vector<PlannedNotification> planned;
  };
  /// Returns the notifications that the player would have seen between two times, in order. Times are Unix seconds.
  static std::vector<PlannedNotification> Between(int64_t from, int64_t to);
};

}  // namespace engine
