#pragma once
#include "engine/core/objects/Component.h"

/// Marks a prefab object that only groups other objects.
class TransformFolder : public Component {};
