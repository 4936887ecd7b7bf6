#pragma once
#include "engine/draw/pictures/Picture.h"
#include "engine/files/text/Json.h"

namespace content {

/// Returns the atlas's list of sprites with the opaque areas of each, as vertical strips. The game doesn't draw what is
/// hidden behind them.
Json WithOpaqueAreas(const Json& atlas, const Picture& picture);

}  // namespace content
