/*
 * Reads single settings that are stored as text under a key. The typed getters convert the result
 * of GetString, which itself relies on the row lookup.
 */
#include "config/sheets/events/PocketKeyValueInfoSheet.h"

#include "engine/files/text/Text.h"

Shared<const PocketKeyValueInfoData> PocketKeyValueInfoSheet::GetPocketKeyValueInfoData(const std::string& PKey) const {
  return Find(PKey);
}

std::optional<std::string> PocketKeyValueInfoSheet::GetString(const std::string& key) const {
  const auto row = GetPocketKeyValueInfoData(key);
  return row ? std::optional(row->PValueStr) : std::nullopt;
}

std::optional<int> PocketKeyValueInfoSheet::GetInt(const std::string& key) const {
  // A missing key is parsed as empty text, so it takes the same path as a value that can't be
  // converted.
  return TryParse<int>(GetString(key).value_or(""));
}

std::optional<float> PocketKeyValueInfoSheet::GetFloat(const std::string& key) const {
  return TryParse<float>(GetString(key).value_or(""));
}

std::optional<bool> PocketKeyValueInfoSheet::GetBool(const std::string& key) const {
  return TryParse<bool>(GetString(key).value_or(""));
}
