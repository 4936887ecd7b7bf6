#pragma once

/// A hook for the events of ad attribution. This edition sends none.
class AdHelper {
 public:
  static inline const std::vector<int> LevelIds{5, 10, 15, 20, 25, 30, 70};  // a win of these has an event of its own

  static void ReportEvent(const std::string& eventId, const std::vector<std::pair<std::string, std::string>>& values);
  static void CreateRole(const std::string& role);
};
