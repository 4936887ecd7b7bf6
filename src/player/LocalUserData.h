#pragma once
#include "ui/LanguageCode.h"

/// What belongs to this device and not to the player's record: it stays behind when the record moves on.
class LocalUserData {
 public:
  PROPERTY LanguageCode LanguageIndex() const;
  void SetLanguageIndex(LanguageCode value);
};
