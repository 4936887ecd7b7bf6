#pragma once
#include "ui/LanguageMatData.h"

/// The looks that texts in one font can have.
class LanguageSDFMats {
 public:
  LanguageSDFMats() = default;
  explicit LanguageSDFMats(std::string sdfName);

  std::string SDFName;
  std::vector<LanguageMatData> LanguageMatDatas;
};

/// The looks of every font. An asset file may change them.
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
