#pragma once

/// Tells whether it is night in the home. It is night as long as the courtyard event is open, even if the player has
/// bought all decorations.
class LongestNight {
 public:
  /// Returns true if it is night. If the server hasn't sent the event's state since the game started, uses the end time
  /// that it has sent before.
  static bool IsNow();
};
