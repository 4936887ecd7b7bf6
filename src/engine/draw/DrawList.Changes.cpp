#include "engine/draw/DrawList.h"

namespace engine {
namespace {

/// A 64-bit hash that is used to detect changes. It must be fast, because it reads everything that is drawn in a frame.
class ChangeHash {
 public:
  explicit ChangeHash(uint64_t first = 1) : _lanes{first, 2, 3, 4} {}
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
  Block _lanes;
};

/// Adds the vertex indexes of a piece (what one call of DrawList::Add() has added), relative to its first vertex. So
/// the hash doesn't depend on what the list contains before the piece.
void AddTriangles(ChangeHash& hash, std::span<const uint32_t> corners, size_t first) {
  for (std::array<uint32_t, 8> some; !corners.empty();
       corners = corners.subspan(std::min(corners.size(), some.size()))) {
    some = {};
    for (size_t i = 0; i < std::min(corners.size(), some.size()); ++i)
      some[i] = corners[i] - static_cast<uint32_t>(first);
    hash.Add(some);
  }
}

/// Returns the bounding rectangle of these vertices in normalised device coordinates (-1 to 1).
Rect BoundsInView(std::span<const Vertex> corners, const Matrix& view) {
  Vector3 least = corners[0].position, most = least;
  for (const Vertex& corner : corners) {
    const Vector3& at = corner.position;
    least = {std::min(least.x, at.x), std::min(least.y, at.y), std::min(least.z, at.z)};
    most = {std::max(most.x, at.x), std::max(most.y, at.y), std::max(most.z, at.z)};
  }
  const Vector3 centre = view.Point((least + most) / 2), half = (most - least) / 2;
  auto away = [&](int row) {
    return std::abs(view.m[row]) * half.x + std::abs(view.m[row + 4]) * half.y + std::abs(view.m[row + 8]) * half.z;
  };
  return {centre.x - away(0), centre.y - away(1), away(0) * 2, away(1) * 2};
}

}  // namespace

/// Returns a hash of everything that the GPU gets for this batch, except its vertices: shader, textures and parameters.
uint64_t DrawList::HashBatch(const Batch& batch, const Shader* with) {
  const Shader* shader = with ? with : batch.paint.material->ShaderOf().Get();
  if (!shader) shader = &Shaders::Fallback();
  ChangeHash hash;
  hash.Add(std::pair(shader, uint64_t{batch.paint.once}));
  for (const Shader::Parameter& parameter : shader->Parameters()) {
    if (parameter.kind == Shader::Kind::Texture) {
      const Texture& texture = PictureFor(*shader, batch.paint, parameter.key);
      texture.Bind();  // uploads changed pixels and updates the texture's Version(), which is read next
      hash.Add(texture.Version());
    } else {
      hash.AddAll(NumbersFor(*shader, batch.paint, parameter));
    }
  }
  return hash.Value();
}

DrawList::PieceSnapshot DrawList::HashPiece(size_t at, const Matrix& view, const Shader* with) {
  const Piece last = at > 0 ? _pieces[at - 1] : Piece{-1, 0, 0}, &piece = _pieces[at];
  Batch& own = _batches[piece.batch];
  const bool isNext = last.batch != piece.batch;
  if (isNext) own.hash = HashBatch(own, with);
  const auto corners = std::span<const Vertex>(_vertices).subspan(last.vertices, piece.vertices - last.vertices);
  ChangeHash hash(own.hash);
  hash.AddAll(corners);
  AddTriangles(hash, std::span(_triangles).subspan(last.triangles, piece.triangles - last.triangles), last.vertices);
  // Add the depths to the hash, too. The depth buffer stores rounded values, so even a tiny change of a depth can
  // change which of two surfaces is visible.
  if (own.paint.once && !corners.empty()) hash.Add(std::array{own.depthRange, _depths[last.vertices]});
  const Shader* shader = with ? with : own.paint.material->ShaderOf().Get();
  const bool isAnywhere = corners.empty() || (shader && shader->MovesVertices());
  Rect reach = isAnywhere ? WholeView : BoundsInView(corners, view);
  // If a vertex has an infinite or NaN position, assume that its triangles can be anywhere on the screen. Otherwise,
  // the whole batch would be skipped.
  if (!std::isfinite(reach.Right() + reach.Top())) reach = WholeView;
  own.reach = isNext ? reach : UnionOf(own.reach, reach);
  return {hash.Value(), reach};
}

/// Compares the pieces with those of the previous frame, in order. A piece is what one call of Add() has added. Each
/// piece is searched for among the next 64 pieces of the previous frame. Pieces of either frame that have no match are
/// changes.
bool DrawList::TryFindChanges(const Matrix& view, const Shader* with, const Rect& area, DirtyRectangles& changed,
                              bool stopWhenAllChanged) {
  constexpr ptrdiff_t Farthest = 64;
  auto add = [&](const PieceSnapshot& seen) {
    const Rect& reach = seen.reach;
    changed.Add({area.x + (reach.x + 1) / 2 * area.width, area.y + (reach.y + 1) / 2 * area.height,
                 reach.width / 2 * area.width, reach.height / 2 * area.height});
  };
  std::swap(_seen, _seenBefore);
  _seen.clear();
  const bool sawAll = std::exchange(_sawAll, true);
  auto next = _seenBefore.begin();
  for (size_t at = 0; at < _pieces.size(); ++at) {
    if (stopWhenAllChanged && changed.CoversScreen()) {
      // The comparison stops here, so assume that the rest of this batch can be anywhere on the screen.
      _batches[_pieces[at].batch].reach = WholeView;
      _sawAll = false;
      return true;
    }
    const PieceSnapshot& seen = _seen.emplace_back(HashPiece(at, view, with));
    if (changed.CoversScreen() || (next == _seenBefore.end() && !sawAll)) continue;
    const auto last = next + std::min(_seenBefore.end() - next, Farthest);
    const auto same = std::find_if(next, last, [&](const PieceSnapshot& one) { return one.hash == seen.hash; });
    if (same == last) {
      add(seen);
      continue;
    }
    for (; next != same; ++next) add(*next);
    ++next;
  }
  for (; next != _seenBefore.end(); ++next) add(*next);
  return sawAll;
}

}  // namespace engine
