#include "tools/content/Insides.h"

namespace content {
namespace {

/// Along the edges of its triangles a device paints some pixels in vain.
constexpr float EdgeWidth = 20;

/// What is opaque in one column.
struct Run {
  float low = 0, high = 0;
};

/// Between two columns; its upper and lower edge are straight.
struct Strip {
  size_t from, to;
  float lowLeft, lowRight, highLeft, highRight;
  /// Pixels that need not be painted below it.
  float Worth() const {
    const float width = static_cast<float>(to - from), height = (highLeft + highRight - lowLeft - lowRight) / 2;
    return width * height - EdgeWidth * (width + height);
  }
};

/// Pixels that show nothing of what lies below, however the picture is scaled: their neighbours are opaque, too.
class Opaque {
 public:
  explicit Opaque(const Picture& picture) : _width(picture.width), _height(picture.height) {
    std::vector<uint8_t> across(picture.pixels.size() / 4);
    auto alpha = [&](int x, int y) { return picture.pixels[4 * At(std::clamp(x, 0, _width - 1), y) + 3]; };
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x) across[At(x, y)] = (alpha(x - 1, y) & alpha(x, y) & alpha(x + 1, y)) == 255;
    _pixels.resize(across.size());
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x)
        _pixels[At(x, y)] =
            across[At(x, std::max(y - 1, 0))] && across[At(x, y)] && across[At(x, std::min(y + 1, _height - 1))];
  }

  /// The longest run of each column of a rectangle.
  std::vector<Run> Runs(int left, int low, int width, int height) const {
    std::vector<Run> runs(width);
    for (int x = 0; x < width; ++x)
      for (int y = 0, from = 0; y < height; ++y) {
        if (!_pixels[At(left + x, low + y)]) from = y + 1;
        if (static_cast<float>(y + 1 - from) > runs[x].high - runs[x].low)
          runs[x] = {static_cast<float>(from), static_cast<float>(y + 1)};
      }
    return runs;
  }

 private:
  size_t At(int x, int y) const { return static_cast<size_t>(y) * _width + x; }
  int _width, _height;
  std::vector<uint8_t> _pixels;
};

/// The straight edge through both ends that lies above all lower ends, at the left and at the right.
std::pair<float, float> EdgeAbove(std::span<const Run> runs, float Run::* end, float sign) {
  const float first = runs.front().*end * sign, last = runs.back().*end * sign;
  const float slope = runs.size() > 1 ? (last - first) / static_cast<float>(runs.size() - 1) : 0;
  float rise = -INFINITY;
  for (size_t at = 0; at < runs.size(); ++at)
    rise = std::max(rise, runs[at].*end * sign - first - slope * (static_cast<float>(at) + 0.5f) + std::abs(slope) / 2);
  const float left = first + rise;
  return {left * sign, (left + slope * static_cast<float>(runs.size())) * sign};
}

Strip Widest(std::span<const Run> runs, size_t from, size_t to) {
  const auto part = runs.subspan(from, to - from);
  const auto [lowLeft, lowRight] = EdgeAbove(part, &Run::low, 1);
  const auto [highLeft, highRight] = EdgeAbove(part, &Run::high, -1);
  if (highLeft < lowLeft || highRight < lowRight) return {from, to, 0, 0, 0, 0};
  return {from, to, lowLeft, lowRight, highLeft, highRight};
}

float WorthOf(std::span<const Strip> strips) {
  float worth = 0;
  for (const Strip& strip : strips) worth += strip.Worth();
  return worth;
}

/// One strip, several where they hide more, or none.
std::vector<Strip> Cover(std::span<const Run> runs, size_t from, size_t to) {
  constexpr size_t Narrowest = 8;
  std::vector<Strip> whole = {Widest(runs, from, to)};
  if (whole[0].Worth() <= 0) whole.clear();
  if (to - from < 2 * Narrowest) return whole;
  std::vector<Strip> parts = Cover(runs, from, (from + to) / 2), right = Cover(runs, (from + to) / 2, to);
  parts.insert(parts.end(), right.begin(), right.end());
  return WorthOf(parts) > WorthOf(whole) ? parts : whole;
}

/// Left, right, then the lower and the upper edge at either side, in pixels of the rectangle.
Json::Items StripsOf(const Opaque& opaque, const Json& rect) {
  const int width = rect[2].AsInt();
  const std::vector<Run> runs = opaque.Runs(rect[0].AsInt(), rect[1].AsInt(), width, rect[3].AsInt());
  Json::Items strips;
  for (const Strip& one : Cover(runs, 0, width))
    strips.push_back(Json::Items{static_cast<int>(one.from), static_cast<int>(one.to), one.lowLeft, one.lowRight,
                                 one.highLeft, one.highRight});
  return strips;
}

}  // namespace

Json WithInsides(const Json& atlas, const Picture& picture) {
  const Opaque opaque(picture);
  Json whole = atlas;
  Json::Items sprites;
  for (Json sprite : atlas["sprites"].AsList()) {
    if (Json::Items strips = StripsOf(opaque, sprite["rect"]); !strips.empty()) sprite.Set("inside", std::move(strips));
    sprites.push_back(std::move(sprite));
  }
  return whole.Set("sprites", std::move(sprites));
}

}  // namespace content
