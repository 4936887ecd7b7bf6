#pragma once
#include "config/sheets/player/PlayerNickNameSheet.h"

/// Chooses a name for a new player. This happens only once, so the list of names isn't cached. If the language is
/// changed later, the name isn't translated, because the player may have chosen it.
class PlayerNickNameConfig {
 public:
  static TamberUtils::Rows<PlayerNickNameData> GetNickNameList();
  /// Returns an empty text if the sheet contains no names.
  static std::string GetRandomName();
};
