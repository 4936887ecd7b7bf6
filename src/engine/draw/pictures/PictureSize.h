#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>

namespace engine {

/// The size of a PNG or JPEG in pixels, or 0 × 0 for other data. This only reads the header, so it is fast for large
/// pictures, too.
struct PictureSize {
  static constexpr size_t MaxFileBytes = 8 << 20;  // the largest file that is decoded
  int width = 0, height = 0;
  int LongestSide() const { return std::max(width, height); }
  static PictureSize Of(std::span<const uint8_t> data);
};

}  // namespace engine
