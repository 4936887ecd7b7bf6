#include "tools/content/Insides.h"

namespace content {
namespace {

/// Cost of the edges of a strip (an opaque area of a sprite), in pixels for each pixel of length: GPUs shade some
/// pixels twice along the edges of triangles.
constexpr float EdgeWidth = 12;

/// The opaque part of one column of pixels.
struct Run {
  float low = 0, high = 0;
};

/// An opaque area between two columns. Its upper and lower edges are straight lines.
struct Strip {
  size_t from, to;
  float lowLeft, lowRight, highLeft, highRight;
  /// Returns how many pixels below this strip need not be drawn, minus the cost of its edges.
  float SavedPixels() const {
    const float width = static_cast<float>(to - from), height = (highLeft + highRight - lowLeft - lowRight) / 2;
    return width * height - EdgeWidth * (width + height);
  }
};

/// The pixels that are fully opaque at every scale: their neighbours are opaque too.
class Opaque {
 public:
  explicit Opaque(const Picture& picture) : _width(picture.width), _height(picture.height) {
    std::vector<uint8_t> across(picture.pixels.size() / 4);
    auto alpha = [&](int x, int y) { return picture.pixels[4 * Index(std::clamp(x, 0, _width - 1), y) + 3]; };
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x) across[Index(x, y)] = (alpha(x - 1, y) & alpha(x, y) & alpha(x + 1, y)) == 255;
    _pixels.resize(across.size());
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x)
        _pixels[Index(x, y)] = across[Index(x, std::max(y - 1, 0))] && across[Index(x, y)] &&
                               across[Index(x, std::min(y + 1, _height - 1))];
  }

  bool At(int x, int y) const { return _pixels[Index(x, y)]; }

 private:
  size_t Index(int x, int y) const { return static_cast<size_t>(y) * _width + x; }
  int _width, _height;
  std::vector<uint8_t> _pixels;
};

/// The opaque pixels of one sprite.
class Body {
 public:
  Body(const Opaque& picture, const Json& sprite) {
    const Json& rect = sprite["rect"];
    _left = rect[0].AsInt(), _low = rect[1].AsInt(), _width = rect[2].AsInt(), _height = rect[3].AsInt();
    _pixels.resize(static_cast<size_t>(_width) * _height, sprite["triangles"].IsNull());
    if (!sprite["triangles"].IsNull()) MarkCoveredPixels(sprite["corners"], sprite["triangles"]);
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x) _pixels[Index(x, y)] &= picture.At(_left + x, _low + y);
  }

  /// Returns the rectangle around the visible pixels.
  Json::Items VisibleArea(const Picture& picture) const {
    int left = _width, low = _height, right = 0, high = 0;
    for (int y = 0; y < _height; ++y)
      for (int x = 0; x < _width; ++x) {
        if (!picture.pixels[picture.BytesOfRows(_low + y) + (_left + x) * 4 + 3]) continue;
        left = std::min(left, x), low = std::min(low, y), right = std::max(right, x + 1), high = std::max(high, y + 1);
      }
    constexpr int Blur = 4;  // pixels; compression and scaling spread the outermost pixels
    left = std::max(left - Blur, 0), low = std::max(low - Blur, 0);
    return {left, low, std::min(right + Blur, _width) - left, std::min(high + Blur, _height) - low};
  }

  /// Returns the longest opaque run of each column, and removes these runs.
  std::vector<Run> TakeLongestRunOfEachColumn() {
    std::vector<Run> runs(_width);
    for (int x = 0; x < _width; ++x) {
      for (int y = 0, from = 0; y < _height; ++y) {
        if (!_pixels[Index(x, y)]) from = y + 1;
        if (static_cast<float>(y + 1 - from) > runs[x].high - runs[x].low)
          runs[x] = {static_cast<float>(from), static_cast<float>(y + 1)};
      }
      for (int y = static_cast<int>(runs[x].low); y < static_cast<int>(runs[x].high); ++y) _pixels[Index(x, y)] = 0;
    }
    return runs;
  }

 private:
  size_t Index(int x, int y) const { return static_cast<size_t>(y) * _width + x; }

  /// Marks the pixels that the sprite's mesh covers. Other sprites may be in the rest of its rectangle.
  void MarkCoveredPixels(const Json& corners, const Json& triangles) {
    auto corner = [&](int at) {
      const Json& place = corners[triangles[at].AsInt()];
      return Vector2(place[0].AsFloat(), place[1].AsFloat());
    };
    auto side = [](Vector2 a, Vector2 b, Vector2 point) {
      return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x);
    };
    for (int at = 0; at + 2 < static_cast<int>(triangles.AsList().size()); at += 3) {
      const Vector2 a = corner(at), b = corner(at + 1), c = corner(at + 2);
      auto within = [](float pixel, int size) { return std::clamp(static_cast<int>(pixel), 0, size); };
      for (int y = within(std::min({a.y, b.y, c.y}), _height); y < within(std::max({a.y, b.y, c.y}) + 1, _height); ++y)
        for (int x = within(std::min({a.x, b.x, c.x}), _width); x < within(std::max({a.x, b.x, c.x}) + 1, _width);
             ++x) {
          const Vector2 middle(static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f);
          const auto [least, most] = std::minmax({side(a, b, middle), side(b, c, middle), side(c, a, middle)});
          if (least >= 0 || most <= 0) _pixels[Index(x, y)] = 1;
        }
    }
  }

  int _left, _low, _width, _height;
  std::vector<uint8_t> _pixels;
};

/// Returns a straight line that is above the lower end of each run, as its heights at the left and right side. With
/// &Run::high and the sign -1, up and down are exchanged: the line is below the upper end of each run.
std::pair<float, float> EdgeAbove(std::span<const Run> runs, float Run::* end, float sign) {
  const float first = runs.front().*end * sign, last = runs.back().*end * sign;
  const float slope = runs.size() > 1 ? (last - first) / static_cast<float>(runs.size() - 1) : 0;
  float rise = -INFINITY;
  for (size_t at = 0; at < runs.size(); ++at)
    rise = std::max(rise, runs[at].*end * sign - first - slope * (static_cast<float>(at) + 0.5f) + std::abs(slope) / 2);
  const float left = first + rise;
  return {left * sign, (left + slope * static_cast<float>(runs.size())) * sign};
}

/// Returns the strip of the columns `from` to `to` that lies in their opaque runs. Its height is 0 if there is none.
Strip StripInside(std::span<const Run> runs, size_t from, size_t to) {
  const auto part = runs.subspan(from, to - from);
  const auto [lowLeft, lowRight] = EdgeAbove(part, &Run::low, 1);
  const auto [highLeft, highRight] = EdgeAbove(part, &Run::high, -1);
  if (highLeft < lowLeft || highRight < lowRight) return {from, to, 0, 0, 0, 0};
  return {from, to, lowLeft, lowRight, highLeft, highRight};
}

float SumOfSavedPixels(std::span<const Strip> strips) {
  float worth = 0;
  for (const Strip& strip : strips) worth += strip.SavedPixels();
  return worth;
}

/// Returns the strip that covers most pixels. A strip is only as high as its shortest run. So it leaves out short runs
/// at its sides if the rest, which is higher, covers more pixels.
Strip StripSavingMostPixels(std::span<const Run> runs, size_t from, size_t to) {
  auto length = [&](size_t at) { return runs[at].high - runs[at].low; };
  size_t longest = from;
  for (size_t at = from; at < to; ++at)
    if (length(at) > length(longest)) longest = at;
  Strip best = StripInside(runs, from, to);
  for (const float share : {0.3f, 0.5f, 0.7f}) {
    size_t left = longest, right = longest + 1;
    while (left > from && length(left - 1) >= share * length(longest)) --left;
    while (right < to && length(right) >= share * length(longest)) ++right;
    if (const Strip strip = StripInside(runs, left, right); strip.SavedPixels() > best.SavedPixels()) best = strip;
  }
  return best;
}

/// Returns strips that lie completely in the opaque pixels of these columns (`runs`). Returns several strips instead of
/// one if they save more pixels. Returns none if their edges would cost more than they save.
std::vector<Strip> StripsInside(std::span<const Run> runs, size_t from, size_t to) {
  constexpr size_t Narrowest = 8;
  std::vector<Strip> whole = {StripSavingMostPixels(runs, from, to)};
  if (whole[0].SavedPixels() <= 0) whole.clear();
  if (to - from < 2 * Narrowest) return whole;
  std::vector<Strip> parts = StripsInside(runs, from, (from + to) / 2), right = StripsInside(runs, (from + to) / 2, to);
  parts.insert(parts.end(), right.begin(), right.end());
  return SumOfSavedPixels(parts) > SumOfSavedPixels(whole) ? parts : whole;
}

/// Returns opaque strips of the sprite. Each strip is six numbers, in pixels of the sprite's rectangle: its left and
/// right side, the height of its lower edge at these sides, and the height of its upper edge at these sides. A column
/// of pixels can have several opaque runs, for example above and below a window. So the search is repeated, each time
/// without the runs that were used before.
Json::Items StripsOf(Body body) {
  constexpr int Looks = 3;
  Json::Items strips;
  for (int look = 0; look < Looks; ++look) {
    const std::vector<Run> runs = body.TakeLongestRunOfEachColumn();
    for (const Strip& one : StripsInside(runs, 0, runs.size()))
      strips.push_back(Json::Items{static_cast<int>(one.from), static_cast<int>(one.to), one.lowLeft, one.lowRight,
                                   one.highLeft, one.highRight});
  }
  return strips;
}

}  // namespace

Json WithOpaqueAreas(const Json& atlas, const Picture& picture) {
  const Opaque opaque(picture);
  Json whole = atlas;
  Json::Items sprites;
  for (Json sprite : atlas["sprites"].AsList()) {
    sprites.push_back(sprite);
    const Json& rect = sprite["rect"];
    const int left = rect[0].AsInt(), low = rect[1].AsInt();
    if (std::min({left, low, rect[2].AsInt(), rect[3].AsInt()}) < 0 || left + rect[2].AsInt() > picture.width ||
        low + rect[3].AsInt() > picture.height)
      continue;
    const Body body(opaque, sprite);
    if (sprite["triangles"].IsNull()) sprite.Set("seen", body.VisibleArea(picture));
    if (Json::Items strips = StripsOf(body); !strips.empty()) sprite.Set("inside", std::move(strips));
    sprites.back() = std::move(sprite);
  }
  return whole.Set("sprites", std::move(sprites));
}

}  // namespace content
