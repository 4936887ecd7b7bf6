#pragma once
#include "framework/Singleton.h"

namespace engine {
class Canvas;
}
class FxObject;

/// Shows the effects of the home, by their path below "Fx", and takes them away when they have finished. Every way of
/// showing gives none when the template is missing or the pool refuses.
class FxManager : public MarlowFramework::Singleton<FxManager> {
 public:
  Asset<SceneObject> LoadPrefab(const std::string& fxName);
  Ref<FxObject> ShowFx(const std::string& fxName, Vector3 worldPos);
  /// One that brings its own FxObject waits until the caller switches that on.
  Ref<FxObject> ShowFxOutPool(const std::string& fxName, Vector3 worldPos);
  Ref<FxObject> ShowUIFx(const std::string& fxName, Vector3 worldPos, Ref<Canvas> canvasBefore, int sortOrderAdd);
  /// Lets it run out.
  void DisposeFx(Ref<FxObject> fx);
  /// Back into the pool at once.
  void QuickDisposeFx(Ref<FxObject> fx);
  void UpdateLogic();
  /// Ends the construct effects, then destroys all that the pool has made.
  void UnloadAll();

  /// Puts each facility that pops, plays an effect or waits for one back into its place and look, and calls back.
  static void EndConstructEffects();
  /// While that is under way.
  PROPERTY static bool RefusesConstructEffects() { return _isEnding; }

  void Preload(const std::string&, int) {}
  void AddEditorUpdate() {}
  void ConnectGameObjectToPrefab(Ref<SceneObject>, const std::string&) {}
  /// For a script to fill.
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
