#pragma once
#include "content/scripts/LuaBehaviour.h"

namespace Tessel::Lua {

/// The root of all panels. Its script instance is the UI manager of the scripts. Only the first instance stays. When a
/// later scene contains another one, that instance adds the scene's own UI to the first, and is then destroyed.
class LuaBehaviourUIManager : public LuaBehaviour {
 public:
  PROPERTY static Ref<LuaBehaviourUIManager> Instance();
  void DestroyPreSceneNode();

  std::string presceneNodeName;
  /// If true, this instance never becomes the root of all panels. Set this in scenes that must also work without
  /// scripts, because the root runs a script.
  bool neverRoot = false;
  Ref<SceneObject> PreSceneNodeInstance;

 protected:
  void OnWake() override;
  void InitLuaInstance() override;

 private:
  void CreateSceneNodeFromPrefab(const std::string& name);
  void MoveNodeAndDestroySelf(LuaBehaviourUIManager& root);

  static inline Ref<LuaBehaviourUIManager> _sInstance;
};

}  // namespace Tessel::Lua
