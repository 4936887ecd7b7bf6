#pragma once
#include "engine/draw/pictures/Picture.h"
#include "engine/files/text/Json.h"

namespace content {

/// The list of the picture's sprites, and where each is opaque, so that the game need not draw what it hides: some
/// upright strips, as the game's loader tells them.
Json WithInsides(const Json& atlas, const Picture& picture);

}  // namespace content
