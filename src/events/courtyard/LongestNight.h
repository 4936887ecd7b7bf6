#pragma once

/// While the courtyard event is open, it is always night in the home, even if the player has bought all decorations.
class LongestNight {
 public:
  /// Returns true while the courtyard event is open. If the server hasn't sent the event's state since the game
  /// started, uses the end time that it has sent before.
  static bool IsNow();
};
