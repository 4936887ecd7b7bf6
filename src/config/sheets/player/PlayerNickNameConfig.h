#pragma once
#include "config/sheets/player/PlayerNickNameSheet.h"

/// Names a new player. That happens seldom, so the list is read at every call and not kept.
class PlayerNickNameConfig {
 public:
  static TamberUtils::Rows<PlayerNickNameData> GetNickNameList();
  /// Empty when the sheet has no name.
  static std::string GetRandomName();
  /// A name of the list in the language that the game speaks now; any other, which the player has chosen, as it is.
  static std::string InThisLanguage(const std::string& name);
};
