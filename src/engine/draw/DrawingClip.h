#pragma once
#include <array>
#include <optional>

#include "engine/core/objects/Component.h"

namespace engine {

/// Beside a drawing, cuts it while it is on. Solid meshes are never cut.
class DrawingClip : public Component {
 public:
  /// Spares all others the search for one.
  static bool AnyOn() { return _running > 0; }

 protected:
  void OnEnabled() override { ++_running; }
  void OnDisabled() override { --_running; }
  friend class Renderer;
  /// Corners in the world, going round. None: all of it shows.
  virtual std::optional<std::array<Vector3, 4>> Window() const = 0;

 private:
  static inline int _running = 0;
};

}  // namespace engine
