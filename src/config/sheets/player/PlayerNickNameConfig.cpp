#include "config/sheets/player/PlayerNickNameConfig.h"

TamberUtils::Rows<PlayerNickNameData> PlayerNickNameConfig::GetNickNameList() {
  PlayerNickNameSheet sheet;
  sheet.InitDataList();
  return sheet.DataArray;
}

std::string PlayerNickNameConfig::GetRandomName() {
  auto names = GetNickNameList();
  if (!names.empty()) return names[Random::Int(static_cast<int>(names.size()))]->EN;
  Log::Error("there is no nickname to draw");
  return "";
}
