#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "engine/core/Values.h"

namespace engine {

/// Pixels without a graphics device: RGBA, 8 bits a channel, straight alpha, the lowest row first. Free on every
/// thread.
struct Picture {
  int width = 0, height = 0;
  Bytes pixels;
};

/// PNG and JPEG only. The size is read from the header before any memory is taken: pictures come from strangers too.
/// None for broken ones, for more than 8 MB of data and for more than 4096 pixels a side.
std::optional<Picture> DecodePicture(std::span<const uint8_t> data);
Bytes EncodePng(const Picture& picture);
Bytes EncodeJpeg(const Picture& picture, int quality);

}  // namespace engine
