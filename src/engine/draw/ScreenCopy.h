#pragma once
#include "engine/core/Maths.h"

namespace engine {

/// Of the graphics device: stretches these pixels of the screen over where drawing goes.
void CopyScreenToTarget(const Rect& pixels);
/// Whether shaders read the screen where they draw, so that `Below()` needs no copy of it.
bool ShadersReadScreen();

}  // namespace engine
