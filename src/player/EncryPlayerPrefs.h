#pragma once

namespace TamberUtils {

/// Entries of the device's preferences whose names and values nobody can read there. A missing one gives the default; a
/// damaged one throws, so that nothing is written over what may still be saved.
class EncryPlayerPrefs {
 public:
  static void SetInt(const std::string& key, int value);
  static int GetInt(const std::string& key, int defaultValue);
  static void SetString(const std::string& key, const std::string& value);
  static std::string GetString(const std::string& key, const std::string& defaultValue);
};

}  // namespace TamberUtils
