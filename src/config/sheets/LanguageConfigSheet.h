#pragma once
#include "config/RowSheet.h"
#include "ui/LanguageCode.h"

class LanguageConfigData : public TamberUtils::CSVData {
 public:
  void ParseData(int64_t index, int fieldCount, const std::vector<std::string>& headers,
                 const std::vector<std::string>& values) override;

  std::string LanguageId;  // a LanguageCode by name
  std::string TextAsset;   // the path of its font
  float LineSpacing = 0;
};

class LanguageConfigSheet : public KeyedSheet<LanguageConfigData> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Text/LanguageConfig";
  LanguageConfigSheet();

  Shared<const LanguageConfigData> GetLanguageConfigData(const std::string& LanguageId) const;
  std::optional<std::string> GetLanguageAssetsPath(LanguageCode code) const;
  float GetLanguageLineSpacing(LanguageCode code) const;

 protected:
  std::string KeyOf(const LanguageConfigData& row) const override;
};
