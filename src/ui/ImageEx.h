#pragma once
#include "engine/ui/Image.h"

/// An image whose corners have colours of their own. Look-ups by kind keep it apart.
class ImageEx : public Image {};
