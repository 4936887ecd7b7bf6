#pragma once
#include "framework/MarlowGameEvent.h"

/// The bird has thrown its planes.
class ShruikenShootEvent : public MarlowFramework::MarlowGameEvent {};
