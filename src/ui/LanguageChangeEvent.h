#pragma once
#include "framework/MarlowGameEvent.h"
#include "ui/LanguageCode.h"

class LanguageChangeEvent : public MarlowFramework::MarlowGameEvent {
 public:
  explicit LanguageChangeEvent(::LanguageCode languageCode) : LanguageCode(languageCode) {}

  ::LanguageCode LanguageCode;
};
