#pragma once
#include "engine/core/Maths.h"

namespace engine {

/// Of the graphics device: stretches these pixels of the screen over where drawing goes.
void CopyScreenToTarget(const Rect& pixels);

}  // namespace engine
