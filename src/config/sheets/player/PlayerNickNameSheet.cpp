/*
 * Finds a nickname by its English form, which is the key.
 */
#include "config/sheets/player/PlayerNickNameSheet.h"

Shared<const PlayerNickNameData> PlayerNickNameSheet::GetPlayerNickNameData(const std::string& EN) const {
  return Find(EN);
}
