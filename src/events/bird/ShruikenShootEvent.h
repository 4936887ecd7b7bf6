#pragma once
#include "framework/MarlowGameEvent.h"

/// Sent when the bird throws its planes.
class ShruikenShootEvent : public MarlowFramework::MarlowGameEvent {};
