#include "config/sheets/RandomLevelInfoSheet.h"

Shared<std::vector<Shared<const RandomLevelInfoData>>> RandomLevelInfoSheet::GetRandomLevelInfoDataList(
    const std::string& LevelGroup) const {
  return Find(LevelGroup);
}
