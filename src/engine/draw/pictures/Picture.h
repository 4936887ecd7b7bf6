#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Values.h"

namespace engine {

enum class PixelForm : uint8_t {
  Colours,  // RGBA, 8 bits a channel, straight alpha
  Alphas,   // of white
  Blocks,   // BC3, multiplied by alpha: a quarter of the memory, and the device draws them as they are
};

/// Pixels without a graphics device, the lowest row first. Free on every thread.
struct Picture {
  static constexpr int LongestSide = 4096, BlockSide = 4;
  int width = 0, height = 0;
  Bytes pixels;
  PixelForm form = PixelForm::Colours;

  size_t BytesOfRows(int rows) const;
};

Picture InColours(const Picture& picture);
/// Some rows as every device takes them: colours, multiplied by alpha. Of blocks it gives whole ones.
Bytes Multiplied(const Picture& picture, int firstRow, int rows);

/// PNG and JPEG only. The size is read from the header before any memory is taken: pictures come from strangers too.
/// None for broken ones, for more than 8 MB of data and for more than 4096 pixels a side.
std::optional<Picture> DecodePicture(std::span<const uint8_t> data);
/// What EncodeBlocks has written; none for anything else.
std::optional<Picture> DecodeBlocks(Bytes file);
// These take colours.
Bytes EncodeBlocks(const Picture& picture);
Bytes EncodePng(const Picture& picture);
Bytes EncodeJpeg(const Picture& picture, int quality);

}  // namespace engine
