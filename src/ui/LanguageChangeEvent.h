#pragma once
#include "framework/MarlowGameEvent.h"
#include "ui/LanguageCode.h"

/// The game speaks another language from now on.
class LanguageChangeEvent : public MarlowFramework::MarlowGameEvent {
 public:
  explicit LanguageChangeEvent(::LanguageCode languageCode) : LanguageCode(languageCode) {}

  ::LanguageCode LanguageCode;
};
