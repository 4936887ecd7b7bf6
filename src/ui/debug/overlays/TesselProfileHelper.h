#pragma once

/// The root of the testers' tools, made once a process.
class TesselProfileHelper : public Component {
 public:
  void EnableProfiler();
  /// Only errors are written from here on; whoever reads more asks for it. Every start of the game calls it.
  static void TesselProfileHelperInit();

  Ref<SceneObject> Reporter;
  Ref<SceneObject> MemoryShow;
  Ref<SceneObject> FPSShow;
  Ref<SceneObject> ScreenLogShow;
  Ref<SceneObject> GoldenFinger;

 protected:
  void OnFirstFrame() override;
};
