#include "content/GameAssetManager.h"
#include "engine/script/Scripts.h"
#include "framework/platform/ZELQualityGetting.h"
#include "framework/scenes/SceneSwitcher.h"

void GameAssetManager::Init() { Tessel::Construct::SceneSwitcher::Instance()->AddListener(this); }

void GameAssetManager::OnSceneExit(const std::string& sceneName, const std::string&) {
  Log::Info("GameAssetManager OnSceneExit called");
  if (sceneName == "Empty") return;
  Log::Info("GameAssetManager OnSceneExit Unload called");
  Unload();
}

/// Not at the exit: the next scene would have to ask the system for the same memory again.
void GameAssetManager::OnSceneEnter(const std::string&, const std::string&) { Resources::UnloadUnused(); }

void GameAssetManager::Unload() {
  if (ZELQualityGetting::Instance()->CurrentQuality() == ZELQualityGetting::GameQuality::LOW)
    UnloadEverything();
  else
    UnloadRecyclable();
}

void GameAssetManager::ClearForLowMemory() {
  UnloadEverything();
  Resources::UnloadUnused();
}

void GameAssetManager::UnloadEverything() {
  _unRecycleCache.Clear();
  UnloadAbManifest();
  UnloadRecyclable();
}

void GameAssetManager::UnloadRecyclable() {
  _recycleCache.Clear();
  Scripts::CollectAll();  // scripts hold assets too
}
