#include "engine/draw/DrawList.h"

namespace engine {
namespace {

/// Tells two states of the same thing apart. It goes over all that is drawn in each frame, so it is fast.
class Sum {
 public:
  template <class T>
  void Add(const T& value) {
    AddAll(std::span(&value, 1));
  }
  template <class T>
  void AddAll(std::span<const T> values) {
    const std::byte* from = reinterpret_cast<const std::byte*>(values.data());
    size_t size = values.size_bytes();
    for (; size >= sizeof(Block); from += sizeof(Block), size -= sizeof(Block)) AddBlock(from, sizeof(Block));
    if (size) AddBlock(from, size);
  }
  uint64_t Value() const {
    uint64_t value = 0;
    for (uint64_t lane : _lanes) value = Mix(value, lane);
    return value;
  }

 private:
  using Block = std::array<uint64_t, 4>;
  static uint64_t Mix(uint64_t lane, uint64_t word) { return std::rotl((lane ^ word) * 0x9E3779B97F4A7C15, 29); }
  void AddBlock(const std::byte* from, size_t size) {
    Block words{};
    memcpy(words.data(), from, size);
    for (size_t i = 0; i < words.size(); ++i) _lanes[i] = Mix(_lanes[i], words[i]);
  }
  Block _lanes{1, 2, 3, 4};
};

/// They count from the first corner: it does not matter what was added before.
void AddTriangles(Sum& look, std::span<const uint32_t> corners, size_t first) {
  for (std::array<uint32_t, 8> some; !corners.empty();
       corners = corners.subspan(std::min(corners.size(), some.size()))) {
    some = {};
    for (size_t i = 0; i < std::min(corners.size(), some.size()); ++i)
      some[i] = corners[i] - static_cast<uint32_t>(first);
    look.Add(some);
  }
}

/// Where the box around these corners lies in the view, which goes from -1 to 1.
Rect Reach(std::span<const Vertex> corners, const Matrix& view) {
  Vector3 least = corners[0].position, most = least;
  for (const Vertex& corner : corners) {
    const Vector3& at = corner.position;
    least = {std::min(least.x, at.x), std::min(least.y, at.y), std::min(least.z, at.z)};
    most = {std::max(most.x, at.x), std::max(most.y, at.y), std::max(most.z, at.z)};
  }
  Vector2 low(INFINITY, INFINITY), high = -low;
  for (int corner = 0; corner < 8; ++corner) {
    const Vector3 at =
        view.Point({corner & 1 ? most.x : least.x, corner & 2 ? most.y : least.y, corner & 4 ? most.z : least.z});
    low = {std::min(low.x, at.x), std::min(low.y, at.y)}, high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace

/// All that the device is told for it.
uint64_t DrawList::LookOf(const Batch& batch, const Shader* with) {
  const Shader* shader = with ? with : batch.paint.material->ShaderOf().Get();
  if (!shader) shader = &Shaders::Plain();
  Sum look;
  look.Add(shader);
  for (const Shader::Parameter& parameter : shader->Parameters()) {
    if (parameter.kind == Shader::Kind::Texture)
      look.Add(PictureFor(*shader, batch.paint, parameter.key).State());
    else
      look.AddAll(NumbersFor(*shader, batch.paint, parameter));
  }
  return look.Value();
}

void DrawList::Look(const Matrix& view, const Shader* with) {
  int batch = -1;
  uint64_t paint = 0;
  size_t firstTriangle = 0, firstVertex = 0;
  for (const Piece& piece : _pieces) {
    Batch& own = _batches[piece.batch];
    const bool isNext = std::exchange(batch, piece.batch) != piece.batch;
    if (isNext) paint = LookOf(own, with);
    const auto corners = std::span<const Vertex>(_vertices).subspan(firstVertex, piece.vertices - firstVertex);
    Sum look;
    look.Add(paint);
    look.AddAll(corners);
    AddTriangles(look, std::span(_triangles).subspan(firstTriangle, piece.triangles - firstTriangle), firstVertex);
    look.Add(own.paint.once);
    if (own.paint.once && !corners.empty())
      look.Add(std::array{own.slice, _depths[firstVertex]});  // its own depths are rounded by them
    const Shader* shader = with ? with : own.paint.material->ShaderOf().Get();
    const bool isAnywhere = corners.empty() || (shader && shader->MovesCorners());
    const Rect reach = isAnywhere ? WholeView : Reach(corners, view);
    _seen.push_back({look.Value(), reach});
    own.reach = isNext ? reach : Around(own.reach, reach);
    firstTriangle = piece.triangles, firstVertex = piece.vertices;
  }
}

/// What is drawn now is sought among the next ones of before. All that has no counterpart in the same order has
/// changed.
void DrawList::FindChanges(const Matrix& view, const Shader* with, const Rect& area, ScreenParts& changed) {
  constexpr ptrdiff_t Farthest = 64;
  auto add = [&](const Seen& seen) {
    const Rect& reach = seen.reach;
    changed.Add({area.x + (reach.x + 1) / 2 * area.width, area.y + (reach.y + 1) / 2 * area.height,
                 reach.width / 2 * area.width, reach.height / 2 * area.height});
  };
  std::swap(_seen, _before), _seen.clear();
  Look(view, with);
  auto next = _before.begin();
  for (const Seen& seen : _seen) {
    const auto last = next + std::min(_before.end() - next, Farthest);
    const auto same = std::find_if(next, last, [&](const Seen& one) { return one.look == seen.look; });
    if (same == last) {
      add(seen);
      continue;
    }
    for (; next != same; ++next) add(*next);
    ++next;
  }
  for (; next != _before.end(); ++next) add(*next);
}

}  // namespace engine
