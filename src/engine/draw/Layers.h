#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

using LayerMask = uint32_t;

/// The 32 layers that objects stand on; cameras and ray casts choose among them.
struct Layers {
  /// -1 when unknown.
  static int Number(std::string_view name);
  static const std::string& Name(int number);
  static LayerMask Mask(std::string_view name);
  static constexpr LayerMask All = ~0u;
  /// The content of settings/layers.json: names in the order of their numbers.
  static void Read(const std::string& json);
};

}  // namespace engine
