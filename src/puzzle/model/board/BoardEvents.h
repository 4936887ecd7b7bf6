#pragma once
#include "framework/MarlowGameEvent.h"

/// The view starts its move to another region or board.
class BoardMovingEvent : public MarlowFramework::MarlowGameEvent {};

/// A power's mask is shown.
class AddMask : public MarlowFramework::MarlowGameEvent {};

class RemoveMask : public MarlowFramework::MarlowGameEvent {};
