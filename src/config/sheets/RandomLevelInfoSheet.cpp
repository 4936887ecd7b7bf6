/*
 * Looks up the level rules of one group by the group's name.
 */
#include "config/sheets/RandomLevelInfoSheet.h"

RowGroup<RandomLevelInfoData> RandomLevelInfoSheet::GetRandomLevelInfoDataList(const std::string& LevelGroup) const {
  return Find(LevelGroup);
}
