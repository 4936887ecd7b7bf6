#pragma once
#include "engine/ui/Image.h"

/// Used for images whose corners have different colours. It has no code of its own, but allows other code to search for
/// these images by type.
class ImageEx : public Image {};
