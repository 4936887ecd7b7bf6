#pragma once
#include "ui/LanguageMatData.h"

/// The text styles of one font.
class LanguageSDFMats {
 public:
  LanguageSDFMats() = default;
  explicit LanguageSDFMats(std::string sdfName);

  std::string SDFName;
  std::vector<LanguageMatData> LanguageMatDatas;
};

/// The text styles of all fonts. An asset file can override the default values.
class LanguageSDFConfig : public DataAsset {
 public:
  LanguageSDFMats BalooThambi_Regular01_SDF{"BalooThambi-Regular01 SDF"};
  LanguageSDFMats JA_SDF{"JA-SDF"};
  LanguageSDFMats KO_SDF{"KO-SDF"};
  LanguageSDFMats RU_SDF{"RU-SDF"};
  LanguageSDFMats ZH_SDF{"ZH-SDF"};
  LanguageSDFMats ZHTW_SDF{"ZHTW-SDF"};
  LanguageSDFMats FA_SDF{"FA-SDF"};
};
