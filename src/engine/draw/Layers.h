#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

using LayerMask = uint32_t;

/// The layers of scene objects, 32 at most. Cameras and ray casts use masks of layers to select objects.
struct Layers {
  static constexpr LayerMask All = ~0u;
  /// Returns -1 if no layer has this name.
  static int Number(std::string_view name);
  /// Returns an empty text if no layer has this number.
  static std::string_view Name(int number);
  /// Returns 0 if no layer has this name.
  static LayerMask Mask(std::string_view name);
};

}  // namespace engine
