#pragma once
#include "config/sheets/player/PlayerNickNameSheet.h"

/// Names a new player. That happens once, so the list is read at every call and not kept. The name stays, whatever
/// language the game speaks later: nothing tells then whether he has chosen it himself.
class PlayerNickNameConfig {
 public:
  static TamberUtils::Rows<PlayerNickNameData> GetNickNameList();
  /// Empty when the sheet has no name.
  static std::string GetRandomName();
};
