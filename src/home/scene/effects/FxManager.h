#pragma once
#include "framework/Singleton.h"

namespace engine {
class Canvas;
}
class FxObject;

/// Shows the effects of the home, and removes them when they have finished. An effect's name is the path of its prefab
/// below the folder "Fx". All Show functions return null if the prefab is missing or the pool has no free object for
/// it.
class FxManager : public MarlowFramework::Singleton<FxManager> {
 public:
  Asset<SceneObject> LoadPrefab(const std::string& fxName);
  Ref<FxObject> ShowFx(const std::string& fxName, Vector3 worldPos);
  /// Shows an effect without the pool. If the prefab has its own FxObject, that component stays disabled until the
  /// caller enables it.
  Ref<FxObject> ShowFxOutPool(const std::string& fxName, Vector3 worldPos);
  Ref<FxObject> ShowUIFx(const std::string& fxName, Vector3 worldPos, Ref<Canvas> canvasBefore, int sortOrderAdd);
  /// Stops the effect, but lets its particles and trails finish.
  void DisposeFx(Ref<FxObject> fx);
  /// Returns the effect to the pool at once. Destroys it if it isn't pooled.
  void QuickDisposeFx(Ref<FxObject> fx);
  void UpdateLogic();
  /// Ends the construct effects (repair animations), then destroys all pooled objects.
  void UnloadAll();

  /// Ends all bounces of facilities, drone flights and construct effects (repair animations) at once, including effects
  /// that are still delayed. The facilities return to their normal position and look, and the callbacks run.
  static void EndConstructEffects();
  /// True while EndConstructEffects() runs. No new construct effect (repair animation) can start during that time.
  PROPERTY static bool IsEndingConstructEffects() { return _isEnding; }

  /// Does nothing.
  void Preload(const std::string&, int) {}
  /// Does nothing.
  void AddEditorUpdate() {}
  /// Does nothing.
  void ConnectGameObjectToPrefab(Ref<SceneObject>, const std::string&) {}
  /// Not implemented: returns null. Scripts can override it.
  Ref<FxObject> CreateInstance(const std::string& fxName, Vector3 worldPos);

 protected:
  void OnWake() override;

 private:
  void CheckFxDestroy();
  void CheckFxOutPoolDestroy();

  std::vector<Ref<FxObject>> _fxList;
  std::vector<Ref<FxObject>> _fxOutPoolList;
  static inline bool _isEnding = false;
};
