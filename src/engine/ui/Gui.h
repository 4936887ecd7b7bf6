#pragma once
#include <string_view>

#include "engine/draw/pictures/Texture.h"
#include "engine/ui/FontAsset.h"

namespace engine {

struct GuiStyle {
  Colour colour;
  float fontSize = 24;
  Vector2 alignment{0, 1};  // from left to right and from bottom to top
};

/// Drawing at once, inside a component's DrawGui step: over the whole screen and all panels. Rectangles are pixels from
/// the upper left corner.
struct gui {
  using Style = GuiStyle;

  /// Several lines, Persian too.
  static void Label(Rect area, std::string_view text, const Style& style = {});
  /// Stretched.
  static void Picture(Rect area, const Asset<Texture>& picture);
  /// Multiplies what is drawn from here on; each frame begins with white.
  static void SetTint(const Colour& tint);

  /// Shows what the frame's steps have drawn.
  static void Finish();
};
}  // namespace engine
