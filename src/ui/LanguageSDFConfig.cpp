#include "ui/LanguageSDFConfig.h"

LanguageSDFMats::LanguageSDFMats(std::string sdfName)
    : SDFName(std::move(sdfName)), LanguageMatDatas(LanguageMatData::CreateAll()) {}
