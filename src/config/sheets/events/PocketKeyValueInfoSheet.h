#pragma once
#include "config/RowSheet.h"

class PocketKeyValueInfoData : public TamberUtils::CSVData {
 public:
  std::string PKey;
  std::string PValueStr;
};

/// Single settings of the tower event. A getter returns no value if the text can't be converted to its type.
class PocketKeyValueInfoSheet : public KeyedSheet<PocketKeyValueInfoData, &PocketKeyValueInfoData::PKey> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketKeyValueInfo";
  PocketKeyValueInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const PocketKeyValueInfoData> GetPocketKeyValueInfoData(const std::string& PKey) const;
  std::optional<std::string> GetString(const std::string& key) const;
  std::optional<int> GetInt(const std::string& key) const;
  std::optional<float> GetFloat(const std::string& key) const;
  std::optional<bool> GetBool(const std::string& key) const;
};
