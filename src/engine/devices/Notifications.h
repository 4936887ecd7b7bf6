#pragma once

namespace engine {

/// The phone's own reminders, which come while the game is closed.
class Notifications {
 public:
  static void CancelPlanned();
  /// Takes away those that the player sees.
  static void CancelShown();
};

}  // namespace engine
