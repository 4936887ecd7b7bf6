#pragma once
#include "engine/draw/DrawList.h"

namespace engine {

/// What cameras show on the screen itself. It is drawn when all have had their turn, and only where it differs from the
/// frame before: at rest that is a small part.
struct Screen {
  struct View {
    Matrix matrix;
    Rect area;                         // in pixels
    std::optional<Colour> background;  // none: what lies below shows through
    const Shader* with = nullptr;      // instead of each material's own
    bool operator==(const View&) const = default;
  };
  /// For all that is seen in this view. What it is drawn with must live until the frame's end.
  static DrawList& Add(const View& view);
  /// Draws at once what waits, for whoever draws onto the screen himself, reads it, or changes what it shows.
  static void Settle();
  static bool Waits();
  static void EndFrame();
  /// For tests: each frame is also drawn whole, and any pixel that differs is an error in the log.
  static void Doubt(bool on);
};

}  // namespace engine
