#pragma once
#include <string>
#include <vector>

#include "engine/core/Maths.h"

namespace engine {

/// One reminder as the phone shows it.
struct Notification {
  int id = 0;
  int64_t delay = 0;  // seconds
  std::string title, message, ticker;
  bool sound = false, vibration = false, light = false;
  std::string smallIcon, largeIcon;
  Colour tint;
  bool exact = false, important = false, daily = false;
};

/// The phone's own reminders, which come while the game is closed. The stand-in keeps the plan in
/// "Devices/notifications.json" among the player's data.
class Notifications {
 public:
  /// No later run gives it again.
  static int NewId();
  static void Plan(const Notification& notification);
  static void CancelPlanned();
  /// Takes away those that the player sees.
  static void CancelShown();

  struct Due {
    int64_t time = 0;  // by the device's clock, in Unix seconds
    Notification what;
  };
  struct Kept {
    int lastId = 0;
    std::vector<Due> planned;
  };
  /// What a player would have seen between two moments, in order.
  static std::vector<Due> Between(int64_t from, int64_t to);
};

}  // namespace engine
