#pragma once
#include "framework/pools/PoolManager.h"

namespace engine {
class Canvas;
class PointerCaster;
}  // namespace engine

enum class SceneType { None, GameStarting, GameLoading, GameMainMenu, GamePuzzleMain, GameActivityScene, Count };

/// The root of a scene: it holds the scene's pools, and lifts parts of its UI above the rest.
class FrameScene : public Component {
 public:
  /// The one that woke last.
  static Ref<FrameScene> GetCurrentScene();
  Ref<Transform> GetFaderLayer() const;
  /// The object draws, and takes presses, at an order of its own. There is only one sorting layer.
  void AddComponentOveride(Ref<SceneObject> component, int sortingOrder, const std::string& layerName);
  void RemoveCanvasOverrides();

  static constexpr int DefaultSortingOrder = 1100;
  SceneType CurrentSceneType = SceneType::None;
  std::vector<PoolConfig> unimportantPools;  // loaded later
  Ref<Transform> FaderLayer;

 protected:
  void OnWake() override;

 private:
  static inline Ref<FrameScene> smCurrentScene;
  std::vector<Ref<Canvas>> OverideCanvasPool;
  std::vector<Ref<PointerCaster>> OverideRaycasterPool;
};
