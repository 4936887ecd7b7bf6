#include "content/scripts/LuaBehaviourUIManager.h"

#include "content/GameAssetManager.h"
#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "social/AppleManager.h"

namespace Tessel::Lua {

Ref<LuaBehaviourUIManager> LuaBehaviourUIManager::Instance() { return _sInstance; }

void LuaBehaviourUIManager::OnWake() {
  if (presceneNodeName == "LoginScene" && AppleManager::IsSupported()) presceneNodeName = "LoginSceneWithApple";
  if (_sInstance) {
    MoveNodeAndDestroySelf(*_sInstance);
    return;
  }
  if (neverRoot) return Object()->Destroy();
  _sInstance = this;
  InitLocalLuaEnv();
  CreateSceneNodeFromPrefab(presceneNodeName);
  CallAwake();
}

void LuaBehaviourUIManager::MoveNodeAndDestroySelf(LuaBehaviourUIManager& root) {
  root.DestroyPreSceneNode();
  root.CreateSceneNodeFromPrefab(presceneNodeName);
  if (PreSceneNodeInstance) {
    root.PreSceneNodeInstance = PreSceneNodeInstance;
    PreSceneNodeInstance->SetParent(root.Object(), Keep::Local);
  }
  Object()->Destroy();
}

void LuaBehaviourUIManager::CreateSceneNodeFromPrefab(const std::string& name) {
  PreSceneNodeInstance = GameAssetManager::LoadPrefab(LuaManager::GetUIPrefabPath(name))->Copy(Object());
}

void LuaBehaviourUIManager::InitLuaInstance() {
  auto manager = ScriptGlobal<ScriptTable>("UIManager.Instance");
  LuaManager::CallMethod(manager, "InitProperties", className, Ref(this), scriptEnv);
  luaIns = manager;
}

void LuaBehaviourUIManager::DestroyPreSceneNode() {
  if (PreSceneNodeInstance) PreSceneNodeInstance->Destroy();
  PreSceneNodeInstance = nullptr;
}

}  // namespace Tessel::Lua
