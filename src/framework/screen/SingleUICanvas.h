#pragma once
#include "engine/ui/Rectangle.h"
#include "framework/Singleton.h"

namespace engine {
class Camera;
class Canvas;
}  // namespace engine
class PuzzleGameMainEvent;

/// The canvas of all panels; it outlives every scene.
class SingleUICanvas : public MarlowFramework::Singleton<SingleUICanvas>, public HearsSize {
 public:
  static constexpr float ScreenStandard = 1.7777778f;

  /// After the event bus has been cleared.
  void ReRegisterEvent();
  void OnGameEvent(const PuzzleGameMainEvent& e);
  /// A window may change its shape at any time.
  void RectangleChanged() override;

  Ref<Canvas> UICanvas;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;

 private:
  Ref<Camera> _camera;
};
