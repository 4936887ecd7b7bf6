#pragma once
#include "engine/core/objects/Component.h"
#include "engine/draw/pictures/RenderTarget.h"

namespace engine {

class Camera;
class Shader;

/// A component on a camera's object that is called before and after the camera draws. It must not destroy textures or
/// materials that any camera shows on the screen: the screen is only drawn at the end of the frame.
class CameraHook : public Component {
 public:
  /// Called before the camera draws. May change the camera's render target.
  virtual void BeforeRender(Ref<Camera>) {}
  /// Called after the camera has drawn and its image effects have run. May remove the camera's render target and copy
  /// its content to the screen.
  virtual void AfterRender(Ref<Camera>) {}
};

/// A component on a camera's object that processes the camera's picture. If there are several, each gets the result of
/// the one before.
class ImageEffect : public Component {
 public:
  /// Draws `source` into `target`; a null target is the screen. If an effect draws nothing, the camera shows nothing.
  virtual void ApplyEffect(Asset<RenderTarget> source, Asset<RenderTarget> target) = 0;

  /// Always true, because all supported devices can draw into textures.
  static bool Supported() { return true; }
  /// Returns false if the shader is null or doesn't compile.
  static bool Supports(Asset<Shader> shader);
};

}  // namespace engine
