#pragma once

/// Code writes the time left as "3d", "02d05h", "1h05m", "5m09s" or "9s". Players read it in their own words.
class Countdown {
 public:
  /// The text as it is shown; none without a countdown. Names and texts in Latin keep their letters.
  static std::optional<std::string> InWords(std::string_view text);
};
