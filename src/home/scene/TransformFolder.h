#pragma once
#include "engine/core/objects/Component.h"

/// Marks an object of a template that only groups others.
class TransformFolder : public Component {};
