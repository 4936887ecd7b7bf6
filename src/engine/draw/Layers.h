#pragma once
#include <cstdint>
#include <string_view>

namespace engine {

using LayerMask = uint32_t;

/// The layers that objects stand on, 32 at most; cameras and ray casts choose among them.
struct Layers {
  static constexpr LayerMask All = ~0u;
  /// -1 when unknown.
  static int Number(std::string_view name);
  /// Empty when there is none of that number.
  static std::string_view Name(int number);
  /// None of them when the name is unknown.
  static LayerMask Mask(std::string_view name);
};

}  // namespace engine
