#pragma once
#include <array>
#include <optional>

#include "engine/core/objects/Component.h"

namespace engine {

/// A component that clips the drawing on the same object to a rectangle. 3D models are never clipped.
class DrawingClip : public Component {
 public:
  /// Returns false if no clip is active. The renderer then needn't search for one on each object.
  static bool IsAnyActive() { return _running > 0; }

 protected:
  void OnEnabled() override { ++_running; }
  void OnDisabled() override { --_running; }
  friend class Renderer;
  /// Returns the corners of the clip rectangle in world space, clockwise or counter-clockwise. Returns nullopt if
  /// nothing is clipped.
  virtual std::optional<std::array<Vector3, 4>> ClipCorners() const = 0;

 private:
  static inline int _running = 0;
};

}  // namespace engine
