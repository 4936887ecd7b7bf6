#include "puzzle/play/levels/LevelArrangeData.h"

#include "content/GameAssetManager.h"

Shared<LevelArrangeData::LevelArrangeItem> LevelArrangeData::LevelArrangeItem::InvalidItem() {
  static const auto invalid = std::make_shared<LevelArrangeItem>(LevelArrangeItem{.LevelName = "ALL_FINISHED"});
  return invalid;
}

void LevelArrangeData::LevelArrangeItem::Init() {
  if (!LevelAsset) LevelAsset = GameAssetManager::Instance()->LoadAsset<GameData>(LEVEL_FOLDER + ("/" + LevelName));
}

void LevelArrangeData::LevelArrangeItem::Reset() {
  *this = {.HardLevel = HardLevel,
           .Coin = Coin,
           .BoostLimit = 5,
           .UseCommonControl = true,
           .LevelAliasName = LevelAliasName};
}

LevelArrangeData::LevelArrangeItem* LevelArrangeData::GetGameData(const std::string& levelName) {
  for (auto* list : {&Datas, &ExtraLevels}) {
    auto found = std::ranges::find(*list, levelName, &LevelArrangeItem::LevelName);
    if (found != list->end()) return &*found;
  }
  return nullptr;
}

bool LevelArrangeData::ContainsGameData(const std::string& levelName) { return GetGameData(levelName); }

bool LevelArrangeData::ContainsGameData(Ref<GameData> gameData, int& index) const {
  auto found = std::ranges::find(Datas, gameData->Name(), &LevelArrangeItem::LevelName);
  index = found == Datas.end() ? -1 : static_cast<int>(found - Datas.begin());
  return index >= 0;
}

std::vector<LevelArrangeData::LevelArrangeItem> LevelArrangeData::GetGameAllDatas() const {
  std::vector<LevelArrangeItem> all = Datas;
  all.insert(all.end(), ExtraLevels.begin(), ExtraLevels.end());
  return all;
}

std::optional<std::string> LevelArrangeData::GetLevelNameByAliasNameInExtra(const std::string& levelAliasName) const {
  auto found = std::ranges::find(ExtraLevels, levelAliasName, &LevelArrangeItem::LevelAliasName);
  if (found == ExtraLevels.end()) return std::nullopt;
  return found->LevelName;
}
