#pragma once

/// Reports events for ad attribution, which finds out which ad led a player to install the game. This edition sends
/// nothing.
class AdHelper {
 public:
  static inline const std::vector<int> LevelIds{5, 10, 15, 20, 25, 30, 70};  // a win of one of these levels is reported

  /// Does nothing.
  static void ReportEvent(const std::string& eventId, const std::vector<std::pair<std::string, std::string>>& values);
  /// Has no effect, because ReportEvent() does nothing.
  static void CreateRole(const std::string& role);
};
