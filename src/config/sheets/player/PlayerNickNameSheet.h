#pragma once
#include "config/RowSheet.h"

class PlayerNickNameData : public TamberUtils::CSVData {
 public:
  int ID = 0;
  std::string EN;  // the name in English
  std::string FA;  // the name in Persian
};

/// Names for new players. Loaded by PlayerNickNameConfig.
class PlayerNickNameSheet : public KeyedSheet<PlayerNickNameData, &PlayerNickNameData::EN> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/PlayerNickName/PlayerNickName";
  PlayerNickNameSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const PlayerNickNameData> GetPlayerNickNameData(const std::string& EN) const;
};
