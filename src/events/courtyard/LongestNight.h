#pragma once

/// It is dark at home as long as its event sells decorations, also for who has bought them all.
class LongestNight {
 public:
  /// Until the server has told of the event, what it told last counts.
  static bool IsNow();
};
