/*
 * Draws a random nickname for a new player and picks its Persian or English form by the current
 * language.
 */
#include "config/sheets/player/PlayerNickNameConfig.h"

#include "ui/TranslateManager.h"

namespace {

const std::string& NameOf(const PlayerNickNameData& row) {
  // A row without a Persian name falls back to the English one.
  return TranslateManager::CurrentLanguage() == LanguageCode::FA && !row.FA.empty() ? row.FA : row.EN;
}

}  // namespace

TamberUtils::Rows<PlayerNickNameData> PlayerNickNameConfig::GetNickNameList() {
  PlayerNickNameSheet sheet;
  // The sheet is a local object, so its rows must be loaded on each call.
  sheet.InitDataList();
  return sheet.DataArray;
}

std::string PlayerNickNameConfig::GetRandomName() {
  auto names = GetNickNameList();
  if (!names.empty()) return NameOf(*names[Random::Int(static_cast<int>(names.size()))]);
  Log::Error("there is no nickname to draw");
  return "";
}
