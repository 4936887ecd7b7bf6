#pragma once
#include "config/RowSheet.h"

class KeyValueInfoData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;

  std::string Key;
  std::string ValueStr;
};

/// The loose values of the design: limits, prices, addresses. A value that is not of the kind asked for is none, with a
/// log line.
class KeyValueInfoSheet : public KeyedSheet<KeyValueInfoData> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/KeyValue/KeyValueInfo";
  KeyValueInfoSheet();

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

 protected:
  std::string KeyOf(const KeyValueInfoData& row) const override;
};
