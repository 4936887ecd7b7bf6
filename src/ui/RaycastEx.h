#pragma once
#include "engine/ui/Image.h"

/// An area that takes presses and shows nothing. Below a button it keeps its size while the button shrinks.
class RaycastEx : public ClickArea {};
