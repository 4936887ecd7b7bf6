#pragma once
#include "content/scripts/LuaBehaviour.h"

namespace Tessel::Lua {

/// The root of all panels; its script instance is the scripts' UI manager. The first one stays. One that a later scene
/// brings only puts that scene's node under the first, and goes.
class LuaBehaviourUIManager : public LuaBehaviour {
 public:
  PROPERTY static Ref<LuaBehaviourUIManager> Instance();
  void DestroyPreSceneNode();

  std::string presceneNodeName;
  bool neverRoot = false;  // its scene also runs without scripts, and has no node then
  Ref<SceneObject> PreSceneNodeInstance;

 protected:
  void OnWake() override;
  void InitLuaInstance() override;

 private:
  void ShowNode(const std::string& name);
  void HandOverTo(LuaBehaviourUIManager& root);

  static inline Ref<LuaBehaviourUIManager> _sInstance;
};

}  // namespace Tessel::Lua
