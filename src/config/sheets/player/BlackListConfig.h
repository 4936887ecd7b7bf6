#pragma once

class BlackListSheet;

/// The forbidden names. They are read once, past the registry, so no update replaces them while the game runs.
class BlackListConfig {
 public:
  static Shared<const BlackListSheet> GetBlackList();
  /// In any letter case.
  static bool IsInBlackList(const std::string& name);

 private:
  static inline Shared<const BlackListSheet> _configSheet;
};
