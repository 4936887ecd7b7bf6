#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Maths.h"

/// The debug pass, only inside a component's DrawGui step. Rectangles are screen pixels from the upper left.
namespace engine::gui {

struct Style {
  Colour colour;
  int size = 0;  // of the letters, in pixels
};
struct ShownLabel {
  Rect place;
  std::string text;
  Style style;
};

void Label(Rect place, std::string_view text, const Style& style = {});
/// What the pass of this frame shows.
const std::vector<ShownLabel>& ShownLabels();

}  // namespace engine::gui
