#pragma once
#include "framework/MarlowGameEvent.h"

/// Sent when the view starts to move to another region or board.
class BoardMovingEvent : public MarlowFramework::MarlowGameEvent {};

/// Sent when the player selects a power. A mask then darkens the cells on which the power can't be used.
class AddMask : public MarlowFramework::MarlowGameEvent {};

class RemoveMask : public MarlowFramework::MarlowGameEvent {};
