#include "ui/panels/Curtain.h"

#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "engine/motion/skeletons/Skeleton.h"
#include "engine/script/Scripts.h"
#include "puzzle/play/levels/GameLevelManager.h"

using Tessel::Lua::LuaManager;

void Curtain::PrepareFor(const std::string& scene) {
  const bool isLevel = scene == "PuzzleGame";
  const bool isRoadTrip = (isLevel ? GameLevelManager::GetLevelFromScene(false) : scene) == "HawaiiTripActivityScene";
  ScriptTable look = ScriptGlobal<ScriptTable>("ClassMubuController");
  look.Set("UseExtraMB", std::string(isRoadTrip ? "zhixianhuodong_guocang_SkeletonData" : ""));
  look.Set("LevelHardMB", isLevel ? GameLevelManager::Instance()->GetLevelHard() : 0);
}

Ref<Track> Curtain::StartClosing(const std::string& scene) {
  PrepareFor(scene);
  constexpr const char* Instance = "ClassMubuController.Instance";
  if (!ScriptGlobal<ScriptTable>(Instance)) GameAssetManager::LoadPrefab("Prefabs/UI/CanvasMB")->Copy();
  return LuaManager::CallMethod(ScriptGlobal<ScriptTable>(Instance), "ZipUp").Get<Ref<Track>>();
}

void Curtain::LoadScene(const std::string& scene) {
  LuaManager::CallMethod(ScriptGlobal<ScriptTable>("UIManager.Instance"), "LoadScene", scene);
}
