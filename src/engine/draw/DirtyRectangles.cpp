#include "engine/draw/DirtyRectangles.h"

#include "engine/draw/Display.h"

namespace engine {
namespace {

constexpr float PixelCostOfPart = 10'000;  // drawing one more part costs as much as this many pixels

float Area(const Rect& part) { return part.width * part.height; }

/// Rounds a rectangle to whole pixels and adds a pixel on each side, because GPUs differ in how they round.
Rect RoundOutwards(const Rect& part) {
  const Rect screen = Display::Area();
  const float x = std::clamp(std::floor(part.x) - 1, 0.0f, screen.width),
              y = std::clamp(std::floor(part.y) - 1, 0.0f, screen.height);
  return {x, y, std::clamp(std::ceil(part.Right()) + 1, x, screen.width) - x,
          std::clamp(std::ceil(part.Top()) + 1, y, screen.height) - y};
}

}  // namespace

Rect UnionOf(const Rect& a, const Rect& b) {
  const float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

void DirtyRectangles::Add(const Rect& part) {
  if (CoversScreen()) return;
  if (!std::isfinite(part.Right() + part.Top())) return AddWholeScreen();
  Rect added = RoundOutwards(part);
  if (Area(added) <= 0) return;
  auto waste = [&](const Rect& other) { return Area(UnionOf(other, added)) - Area(other) - Area(added); };
  while (_count > 0) {
    Rect& nearest = *std::ranges::min_element(std::span(_parts).first(_count), {}, waste);
    if (_count < _parts.size() && waste(nearest) > PixelCostOfPart) break;
    added = UnionOf(nearest, added);
    nearest = _parts[--_count];
  }
  _parts[_count++] = added;
  float changed = 0;
  for (const Rect& each : Parts()) changed += Area(each);
  // Drawing a part goes through the whole draw list. So if more than half of the screen has changed, it's faster to
  // draw the whole screen as one part.
  if (changed > Area(Display::Area()) / 2) AddWholeScreen();
}

void DirtyRectangles::Add(const DirtyRectangles& others) {
  for (const Rect& part : others.Parts()) Add(part);
}

void DirtyRectangles::AddWholeScreen() {
  _parts[0] = Display::Area();
  _count = 1;
}
bool DirtyRectangles::CoversScreen() const { return _count == 1 && _parts[0] == Display::Area(); }

}  // namespace engine
