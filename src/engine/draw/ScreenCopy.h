#pragma once
#include "engine/core/Maths.h"

namespace engine {

/// Copies these pixels of the screen into the current render target, scaled to its viewport.
void CopyScreenToTarget(const Rect& pixels);
/// Returns true if the GPU supports framebuffer fetch: shaders can read the pixel that they are about to overwrite.
/// Their function `Below()` then needs no copy of the screen.
bool SupportsFramebufferFetch();

}  // namespace engine
