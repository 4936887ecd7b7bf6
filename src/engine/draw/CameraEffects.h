#pragma once
#include "engine/core/objects/Component.h"
#include "engine/draw/pictures/RenderTarget.h"

namespace engine {

class Camera;
class Shader;

/// Beside a camera, takes part in its turn while it is on. What the cameras show on the screen may still wait to be
/// drawn, so it drops nothing of that.
class CameraHook : public Component {
 public:
  /// May set or clear the camera's target.
  virtual void BeforeRender(Ref<Camera>) {}
  /// After the image effects. May take the target away and copy it to the screen.
  virtual void AfterRender(Ref<Camera>) {}
};

/// Beside a camera, works on its picture while it is on; each is fed with the one before.
class ImageEffect : public Component {
 public:
  /// A target of none is the screen. Left unwritten, the camera shows nothing.
  virtual void OnImage(Asset<RenderTarget> source, Asset<RenderTarget> target) = 0;

  /// Every device that we draw on can draw into targets.
  static bool Supported() { return true; }
  /// False when it does not compile.
  static bool Supports(Asset<Shader> shader);
};

}  // namespace engine
