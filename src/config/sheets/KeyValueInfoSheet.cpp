#include "config/sheets/KeyValueInfoSheet.h"

namespace {

struct Default {
  const char* Key;
  double Value;
  bool IsInteger = true;
};

/// Default values of the settings that the game can't do without.
constexpr Default Required[] = {
    {"LifeMax", 5},
    {"InitialLife", 5},
    {"LifeRecoverTime", 1800},
    {"PlaneGoldBonus", 3},
    {"BombGoldBonus", 5},
    {"RainbowGoldBonus", 10},
    {"BoostTips_FailedTimes", 3},
    {"BoostTips_CurrentLife", 2},
    {"BoostTips_CDTime", 86400},
    {"commentCondtLv1", 15},
    {"commentCondtPt", 1},
    {"commentCondtLv2", 30},
    {"commentCondtLf", 2},
    {"SpecialOfferGiftLevel", 20},
    {"SpecialOfferMaxShowCount", 2},
    {"IntCurDayCloseGiftTimes", 3},
    {"KillGameTimeLimit", 14400, false},
};

double DefaultOf(std::string_view key) {
  for (const Default& one : Required)
    if (one.Key == key) return one.Value;
  Log::Error("{} has neither a value nor a default", key);
  return 0;
}

template <class T>
std::optional<T> Read(const KeyValueInfoSheet& sheet, const std::string& key, std::string_view getter) {
  Shared<const KeyValueInfoData> row = sheet.GetKeyValueInfoData(key);
  if (!row) return std::nullopt;
  std::optional<T> value = TryParse<T>(row->ValueStr);
  if (!value) Log::Error("{} Error in {}: \"{}\"", getter, key, row->ValueStr);
  return value;
}

}  // namespace

Shared<const KeyValueInfoData> KeyValueInfoSheet::GetKeyValueInfoData(const std::string& Key) const {
  return Find(Key);
}

std::optional<std::string> KeyValueInfoSheet::GetString(const std::string& key) const {
  Shared<const KeyValueInfoData> row = GetKeyValueInfoData(key);
  return row ? std::optional(row->ValueStr) : std::nullopt;
}

std::optional<int> KeyValueInfoSheet::GetInt(const std::string& key) const { return Read<int>(*this, key, "GetInt"); }

std::optional<float> KeyValueInfoSheet::GetFloat(const std::string& key) const {
  return Read<float>(*this, key, "GetFloat");
}

std::optional<bool> KeyValueInfoSheet::GetBool(const std::string& key) const {
  return Read<bool>(*this, key, "GetBool");
}

int KeyValueInfoSheet::GetIntOrDefault(const std::string& key) const {
  std::optional<int> value = GetInt(key);
  return value ? *value : static_cast<int>(DefaultOf(key));
}

float KeyValueInfoSheet::GetFloatOrDefault(const std::string& key) const {
  std::optional<float> value = GetFloat(key);
  return value ? *value : static_cast<float>(DefaultOf(key));
}

void KeyValueInfoSheet::LogInvalidRequiredSettings() const {
  for (const Default& one : Required) {
    bool usable = one.IsInteger ? GetInt(one.Key).has_value() : GetFloat(one.Key).has_value();
    if (!usable) Log::Error("{} has no value that can be used, {} is taken", one.Key, one.Value);
  }
}
