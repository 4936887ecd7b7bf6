/*
 * Finds a language's font path and line spacing. Lookups by id use the sheet's key, while lookups
 * by LanguageCode turn the code into text and take the first row with that id.
 */
#include "config/sheets/LanguageConfigSheet.h"

namespace {

Shared<const LanguageConfigData> FirstRowOf(LanguageCode code, const LanguageConfigSheet& sheet) {
  return sheet.First([name = ToText(code)](const LanguageConfigData& row) { return row.LanguageId == name; });
}

}  // namespace

Shared<const LanguageConfigData> LanguageConfigSheet::GetLanguageConfigData(const std::string& LanguageId) const {
  return Find(LanguageId);
}

std::optional<std::string> LanguageConfigSheet::GetLanguageAssetsPath(LanguageCode code) const {
  Shared<const LanguageConfigData> row = FirstRowOf(code, *this);
  return row ? std::optional(row->TextAsset) : std::nullopt;
}

float LanguageConfigSheet::GetLanguageLineSpacing(LanguageCode code) const {
  Shared<const LanguageConfigData> row = FirstRowOf(code, *this);
  // 0 stands for a language without a row, but it is also the default of the field.
  return row ? row->LineSpacing : 0;
}
