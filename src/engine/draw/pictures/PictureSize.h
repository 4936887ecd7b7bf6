#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>

namespace engine {

/// In pixels, as the header of a PNG or JPEG tells it; none for anything else. That takes no time, however long the
/// picture would.
struct PictureSize {
  static constexpr size_t MostBytes = 8 << 20;  // of a file that is decoded
  int width = 0, height = 0;
  int LongestSide() const { return std::max(width, height); }
  static PictureSize Of(std::span<const uint8_t> data);
};

}  // namespace engine
