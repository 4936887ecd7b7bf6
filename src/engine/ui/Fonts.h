#pragma once
#include "engine/ui/FontAsset.h"

namespace engine {

struct Fonts {
  /// What texts get that name none: "Fonts/Usual".
  static const Asset<FontAsset>& Usual();
  static void Clear();
};

}  // namespace engine
