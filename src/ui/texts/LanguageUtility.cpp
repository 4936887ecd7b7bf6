#include "ui/texts/LanguageUtility.h"

std::string LanguageUtility::GetLanguageName() { return LanguageName.at(LanguageIndex); }
