#pragma once

/// The root object of the tools for testers. It is created once per process.
class TesselProfileHelper : public Component {
 public:
  /// Shows the tools for testers, and keeps them when the scene changes.
  void EnableProfiler();
  /// Called at every start of the game. From then on, only errors are logged, unless other code changes the log level.
  static void TesselProfileHelperInit();

  Ref<SceneObject> Reporter;
  Ref<SceneObject> MemoryShow;
  Ref<SceneObject> FPSShow;
  Ref<SceneObject> ScreenLogShow;
  Ref<SceneObject> GoldenFinger;

 protected:
  void OnFirstFrame() override;
};
