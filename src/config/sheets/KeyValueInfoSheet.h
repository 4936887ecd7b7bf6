#pragma once
#include "config/RowSheet.h"

class KeyValueInfoData : public TamberUtils::CSVData {
 public:
  std::string Key;
  std::string ValueStr;
};

/// The loose values of the design: limits, prices, addresses. A value that is not of the kind asked for is none, with a
/// log line.
class KeyValueInfoSheet : public KeyedSheet<KeyValueInfoData, &KeyValueInfoData::Key> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/KeyValue/KeyValueInfo";
  KeyValueInfoSheet() : KeyedSheet(CONFIG_PATH, 84) {}

  Shared<const KeyValueInfoData> GetKeyValueInfoData(const std::string& Key) const;
  std::optional<std::string> GetString(const std::string& key) const;
  std::optional<int> GetInt(const std::string& key) const;
  std::optional<float> GetFloat(const std::string& key) const;
  std::optional<bool> GetBool(const std::string& key) const;

  // What the game cannot do without has a default of its own.
  int GetRequiredInt(const std::string& key) const;
  float GetRequiredFloat(const std::string& key) const;
  /// Logs what is missing or unreadable.
  void CheckRequired() const;
};
