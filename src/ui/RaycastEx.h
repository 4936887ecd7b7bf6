#pragma once
#include "engine/ui/Image.h"

/// An invisible area that receives presses. As a child of a button, it keeps its size while the button shrinks.
class RaycastEx : public ClickArea {};
