#pragma once

class BlackListSheet;

/// Checks names against the list of forbidden names. The list is loaded once and not through ConfManager, so an update
/// doesn't replace it while the game is running.
class BlackListConfig {
 public:
  static Shared<const BlackListSheet> GetBlackList();
  /// Ignores upper and lower case.
  static bool IsInBlackList(const std::string& name);

 private:
  static inline Shared<const BlackListSheet> _configSheet;
};
