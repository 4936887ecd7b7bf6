#pragma once

/// Tells whether it is night in the home. It is night as long as the courtyard event is open, even if the player has
/// bought all decorations.
class LongestNight {
 public:
  /// Returns true if it is night. If the server hasn't reported the event since the game started, its last report
  /// counts.
  static bool IsNow();
};
