#include "config/sheets/LanguageConfigSheet.h"

namespace {

Shared<const LanguageConfigData> FirstRowOf(LanguageCode code, const TamberUtils::Rows<LanguageConfigData>& rows) {
  std::string name = ToText(code);
  auto found = std::find_if(rows.begin(), rows.end(), [&](auto& row) { return row->LanguageId == name; });
  return found == rows.end() ? nullptr : *found;
}

}  // namespace

Shared<const LanguageConfigData> LanguageConfigSheet::GetLanguageConfigData(const std::string& LanguageId) const {
  return Find(LanguageId);
}

std::optional<std::string> LanguageConfigSheet::GetLanguageAssetsPath(LanguageCode code) const {
  Shared<const LanguageConfigData> row = FirstRowOf(code, DataArray);
  return row ? std::optional(row->TextAsset) : std::nullopt;
}

float LanguageConfigSheet::GetLanguageLineSpacing(LanguageCode code) const {
  Shared<const LanguageConfigData> row = FirstRowOf(code, DataArray);
  return row ? row->LineSpacing : 0;
}
