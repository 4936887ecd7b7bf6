#pragma once
#include "config/RowSheet.h"

class KeyValueInfoData : public TamberUtils::CSVData {
 public:
  std::string Key;
  std::string ValueStr;
};

/// Single settings of the game design, such as limits, prices and web addresses. A getter returns no value and logs an
/// error if the text can't be converted to its type.
class KeyValueInfoSheet : public KeyedSheet<KeyValueInfoData, &KeyValueInfoData::Key> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/KeyValue/KeyValueInfo";
  KeyValueInfoSheet() : KeyedSheet(CONFIG_PATH, 84) {}

  Shared<const KeyValueInfoData> GetKeyValueInfoData(const std::string& Key) const;
  std::optional<std::string> GetString(const std::string& key) const;
  std::optional<int> GetInt(const std::string& key) const;
  std::optional<float> GetFloat(const std::string& key) const;
  std::optional<bool> GetBool(const std::string& key) const;

  // For settings that the game can't do without. If the sheet has no valid value, a built-in default value is returned.
  int GetIntOrDefault(const std::string& key) const;
  float GetFloatOrDefault(const std::string& key) const;
  /// Logs an error for each required setting that is missing or can't be converted.
  void LogInvalidRequiredSettings() const;
};
