#pragma once
#include "config/RowSheet.h"
#include "ui/LanguageCode.h"

class LanguageConfigData : public TamberUtils::CSVData {
 public:
  std::string LanguageId;  // name of a LanguageCode
  std::string TextAsset;   // path of the font
  float LineSpacing = 0;
};

class LanguageConfigSheet : public KeyedSheet<LanguageConfigData, &LanguageConfigData::LanguageId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Text/LanguageConfig";
  LanguageConfigSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const LanguageConfigData> GetLanguageConfigData(const std::string& LanguageId) const;
  /// Returns the path of the language's font.
  std::optional<std::string> GetLanguageAssetsPath(LanguageCode code) const;
  float GetLanguageLineSpacing(LanguageCode code) const;
};
