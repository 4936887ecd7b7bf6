#include "ui/panels/Curtain.h"

#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "engine/motion/skeletons/Skeleton.h"
#include "engine/script/Scripts.h"

using Tessel::Lua::LuaManager;

ScriptTable Curtain::Look() { return ScriptGlobal<ScriptTable>("ClassMubuController"); }

Ref<Track> Curtain::Shut() {
  constexpr const char* Instance = "ClassMubuController.Instance";
  if (!ScriptGlobal<ScriptTable>(Instance)) GameAssetManager::LoadPrefab("Prefabs/UI/CanvasMB")->Copy();
  return LuaManager::CallMethod(ScriptGlobal<ScriptTable>(Instance), "ZipUp").Get<Ref<Track>>();
}

void Curtain::LoadScene(const std::string& scene) {
  LuaManager::CallMethod(ScriptGlobal<ScriptTable>("UIManager.Instance"), "LoadScene", scene);
}
