#include "engine/ui/Gui.h"

#include "engine/core/Clock.h"

namespace engine::gui {
namespace {

std::vector<ShownLabel>& Pass() {
  static std::vector<ShownLabel> labels;
  static int frame = 0;
  if (std::exchange(frame, Clock::Frame()) != Clock::Frame()) labels.clear();
  return labels;
}

}  // namespace

void Label(Rect place, std::string_view text, const Style& style) {
  Pass().push_back({place, std::string(text), style});
}

const std::vector<ShownLabel>& ShownLabels() { return Pass(); }

}  // namespace engine::gui
