#include "puzzle/play/levels/GameLevelManager.h"

#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "events/LevelSource.h"
#include "player/UserInfoManager.h"
#include "player/cloud/GameDataManager.h"
#include "services/FabricManager.h"
#include "services/reports/AnalyticsUtility.h"
#include "services/reports/AppsFlyerTrackerManager.h"
#include "services/reports/SensorsAnalysisManager.h"

using Tessel::Analytics::AnalyticsUtility;
using Tessel::Construct::UserInfoManager;
using Item = LevelArrangeData::LevelArrangeItem;

namespace {

Asset<LevelArrangeData> LoadLevelCatalogue() {
  static const std::string path = LevelArrangeData::DATA_PATH;  // static, because live events call this every second
  return GameAssetManager::Instance()->LoadUnRecycleAsset<LevelArrangeData>(path);
}

GameLevelManager::Entry FindNumberedLevel(int level) {
  auto catalogue = LoadLevelCatalogue();
  if (!catalogue || level < 1 || level > std::ssize(catalogue->Datas)) return nullptr;
  return {catalogue.Held(), &catalogue->Datas[level - 1]};
}

GameLevelManager::Entry Named(const std::string& name) {
  auto catalogue = LoadLevelCatalogue();
  Item* item = catalogue ? catalogue->GetGameData(name) : nullptr;
  return item ? GameLevelManager::Entry(catalogue.Held(), item) : nullptr;
}

}  // namespace

int GameLevelManager::CurrentLevel() {
  if (UseForceTestLevel) return ForceTestLevel;
  return UseLevelString ? 0 : std::max(FixedCurrentLevel(), 1);
}

int GameLevelManager::FixedCurrentLevel() { return UserInfoManager::Instance()->Info.Level(); }

int GameLevelManager::LevelCount() {
  auto catalogue = LoadLevelCatalogue();
  return catalogue ? static_cast<int>(catalogue->Datas.size()) : 0;
}

bool GameLevelManager::HasUnwonLevel() {
  return (UseForceTestLevel ? ForceTestLevel : FixedCurrentLevel()) <= LevelCount();
}

bool GameLevelManager::SetFixedCurrentLevel(int level, bool save) {
  if (level < 1 || level > LevelCount()) return false;
  UserInfoManager::Instance()->Info.SetLevel(level);
  if (save) UserInfoManager::Instance()->SaveData();
  return true;
}

void GameLevelManager::IncreaseLevel(bool save) {
  if ((UseForceTestLevel && ForceTestLevel > 0) || UseLevelString || FixedCurrentLevel() < 1) {
    ResetHiddenParam(false);
    return;
  }
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  player->Info.SetLevel(player->Info.Level() + 1);
  int level = player->Info.Level();
  AppsFlyerTrackerManager::IncreaseLevel(level);
  SensorsAnalysisManager::Instance()->UpdateLevelProfileInfo();
  if (save) player->SaveData();
  // Upload the save in the next frame, because the other rewards of the win are still added in this frame.
  Application::Post([] { GameDataManager::Instance()->SendUserData(); });
  if (level == 5) AnalyticsUtility::PlayerLevel5();
  if (level == 25) AnalyticsUtility::TutorialFinish();
}

GameLevelManager::Entry GameLevelManager::LoadCurrentLevel() {
  int level = CurrentLevel();
  FabricManager::Instance()->SetKeyValue("NormalLevel", ToText(level));
  Entry entry = LoadLevel(level);
  CurrentLevelString = entry->LevelName;
  return entry;
}

GameLevelManager::Entry GameLevelManager::LoadLevel(int levelId) {
  if (levelId == 0) return LoadLevel(DefinedInGameMainLevelString);
  Entry entry = FindNumberedLevel(levelId);
  if (!entry) {
    if (LoadLevelCatalogue())
      Log::Info("[LoadLevel] LevelID超出现有关卡数量");
    else
      Log::Error("没有排布编辑器数据");
    return Item::InvalidItem();
  }
  entry->Init();
  if (entry->LevelAsset) entry->LevelAsset->LevelId = levelId;
  return entry;
}

GameLevelManager::Entry GameLevelManager::LoadLevel(const std::string& levelName) {
  Entry entry = Named(levelName);
  if (!entry) {
    Log::Error(LoadLevelCatalogue() ? "没有找到数据" : "没有排布编辑器数据");
    return Item::InvalidItem();
  }
  entry->Init();
  return entry;
}

GameLevelManager::Entry GameLevelManager::GetLevelArrangeItem(int level) {
  if (level == -1) level = CurrentLevel();
  return level == 0 ? Named(DefinedInGameMainLevelString) : FindNumberedLevel(level);
}

int GameLevelManager::GetLevelHard(int level) {
  Entry entry = GetLevelArrangeItem(level);
  return entry ? entry->HardLevel : 0;
}

int GameLevelManager::GetLevelBoostTipsItemId(int level) {
  Entry entry = GetLevelArrangeItem(level);
  return entry ? entry->BoostTipsItemId : 0;
}

std::string GameLevelManager::GetCurrentLevelString(bool reset) {
  return reset ? std::exchange(CurrentLevelString, "") : CurrentLevelString;
}

bool GameLevelManager::IsLevelExist(const std::string& levelName) { return Named(levelName) != nullptr; }

bool GameLevelManager::IsLevelExist(const std::vector<std::string>& levelNames) {
  return !levelNames.empty() && std::ranges::all_of(levelNames, [](const auto& name) { return IsLevelExist(name); });
}

void GameLevelManager::SetLevelFromExtern(const std::string& name, const std::string& levelTitle,
                                          const std::string& levelFromActivity, const std::string& levelFromScene) {
  UseLevelString = IsHiddenLevel = true;
  DefinedInGameMainLevelString = ExtraLevel = name;
  ExtraLevelFromScene = levelFromScene;
  SpecialLevelTitle = levelTitle;
  LevelFromActivity = levelFromActivity;
}

void GameLevelManager::ResetHiddenParam(bool retry) {
  if (!IsHiddenLevel || retry) return;
  IsHiddenLevel = UseLevelString = false;
  DefinedInGameMainLevelString.clear();
}

std::string GameLevelManager::GetLevelFromScene(bool isLeave) {
  std::string scene = ExtraLevelFromScene;
  if (isLeave) LeaveLevelClearScene();
  return scene;
}

void GameLevelManager::LeaveLevelClearScene() {
  for (std::string* text : {&ExtraLevelFromScene, &ExtraLevel, &LevelFromActivity, &SpecialLevelTitle}) text->clear();
}

std::string GameLevelManager::GetLevelFromActivity() { return LevelFromActivity; }

std::string GameLevelManager::GetSpecialLevelTitle() { return SpecialLevelTitle; }

bool GameLevelManager::IsUsingLevelFromExtra() { return !ExtraLevel.empty(); }

bool GameLevelManager::IsLevelFromExtraScene() {
  return !ExtraLevelFromScene.empty() && ExtraLevelFromScene != "ConstructGame";
}

bool GameLevelManager::IsLevelFromActivity() { return !LevelFromActivity.empty(); }

bool GameLevelManager::IsUsingSpecialLevelTitle() { return !SpecialLevelTitle.empty(); }

std::string GameLevelManager::GetLevelType() { return LevelSource::Current().LevelKind(); }
