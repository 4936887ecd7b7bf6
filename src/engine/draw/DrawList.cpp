#include "engine/draw/DrawList.h"

namespace engine {
namespace {

bool Same(const Paint& a, unsigned ownA, unsigned slotA, const Paint& b) {
  return a.material == b.material && a.picture == b.picture && !a.once && !b.once &&
         ownA == (b.own ? b.own->Stamp() : 0) && slotA == (b.slot ? b.slot->Stamp() : 0);
}

float Inside(const Vector3& edge, const Vector3& point) { return edge.x * point.x + edge.y * point.y + edge.z; }

Vertex Between(const Vertex& a, const Vertex& b, float share) {
  Vertex made;
  made.position = a.position + (b.position - a.position) * share;
  made.uv = a.uv + (b.uv - a.uv) * share;
  made.uv2 = a.uv2 + (b.uv2 - a.uv2) * share;
  for (int i = 0; i < 4; ++i)
    made.colour[i] =
        static_cast<uint8_t>(static_cast<float>(a.colour[i]) + static_cast<float>(b.colour[i] - a.colour[i]) * share);
  return made;
}

/// Room grows in powers of two, so that a slightly longer frame has it already.
template <class T, class More>
void Append(std::vector<T>& list, std::span<More> more) {
  const size_t size = list.size() + more.size();
  if (size > list.capacity()) list.reserve(std::bit_ceil(size));
  list.insert(list.end(), more.begin(), more.end());
}

/// Where several levels have a value of this name, the first one's counts.
const DrawValues& Uppermost(std::initializer_list<const DrawValues*> levels, ParamKey key) {
  static const DrawValues none;
  for (const DrawValues* values : levels)
    if (values && values->Has(key)) return *values;
  return none;
}

/// All that the shader takes is written: it would keep the rest from what was drawn before.
void SetNumbers(const Shader::Parameter& parameter, const DrawValues& from) {
  static std::array<float, DrawValues::LongestArray> fitting;
  std::span<const float> numbers = from.Floats(parameter.key);
  size_t wanted = static_cast<size_t>(parameter.Numbers());
  if (numbers.size() != wanted) {
    fitting.fill(parameter.kind == Shader::Kind::Colour ? 1 : 0);
    std::copy_n(numbers.begin(), std::min(numbers.size(), wanted), fitting.begin());
    numbers = std::span<const float>(fitting).first(wanted);
  }
  Graphics::SetNumbers(parameter.uniform, numbers, parameter.kind == Shader::Kind::Floats ? parameter.count : 1);
}

}  // namespace

DrawList::Counts& DrawList::FrameCounts() {
  static Counts counts;
  return counts;
}

void DrawList::Add(const Paint& paint, std::span<const Vertex> corners, std::span<const uint16_t> triangles,
                   const Matrix& toWorld, const Colour& tint) {
  AddAny(paint, corners, triangles, toWorld, tint);
}
void DrawList::Add(const Paint& paint, std::span<const Vertex> corners, std::span<const uint32_t> triangles,
                   const Matrix& toWorld, const Colour& tint) {
  AddAny(paint, corners, triangles, toWorld, tint);
}

void DrawList::Add(const Paint& paint, std::span<const Vertex> corners, const Matrix& toWorld, const Colour& tint) {
  while (_sequence.size() < corners.size()) _sequence.push_back(static_cast<uint32_t>(_sequence.size()));
  AddAny(paint, corners, std::span<const uint32_t>(_sequence).first(corners.size()), toWorld, tint);
}

void DrawList::AddQuads(const Paint& paint, std::span<const Vertex> corners, const Matrix& toWorld,
                        const Colour& tint) {
  size_t quads = corners.size() / 4;
  for (size_t quad = _quads.size() / 6; quad < quads; ++quad)
    for (uint32_t corner : {0, 1, 2, 2, 3, 0}) _quads.push_back(static_cast<uint32_t>(quad) * 4 + corner);
  AddAny(paint, corners, std::span<const uint32_t>(_quads).first(quads * 6), toWorld, tint);
}

void DrawList::AddSolid(Paint paint, std::span<const Vertex> corners, std::span<const uint32_t> covering,
                        std::span<const uint32_t> veiling) {
  paint.once = true;
  Begin(paint);
  uint32_t first = static_cast<uint32_t>(_vertices.size());
  Append(_vertices, corners);
  const size_t firstIndex = _triangles.size();
  for (std::span<const uint32_t> triangles : {covering, veiling}) Append(_triangles, triangles);
  for (uint32_t& index : std::span(_triangles).subspan(firstIndex)) index += first;
  _batches.back().count = static_cast<int>(covering.size() + veiling.size());
  _batches.back().veiling = static_cast<int>(veiling.size());
}

template <class Index>
void DrawList::AddAny(const Paint& paint, std::span<const Vertex> corners, std::span<const Index> triangles,
                      const Matrix& toWorld, const Colour& tint) {
  if (!paint.material || triangles.empty() || tint.a <= 0) return;
  Begin(paint);
  size_t firstVertex = _vertices.size(), firstIndex = _triangles.size();
  uint32_t share[] = {static_cast<uint32_t>(std::clamp(tint.r, 0.0f, 1.0f) * 256),
                      static_cast<uint32_t>(std::clamp(tint.g, 0.0f, 1.0f) * 256),
                      static_cast<uint32_t>(std::clamp(tint.b, 0.0f, 1.0f) * 256),
                      static_cast<uint32_t>(std::clamp(tint.a, 0.0f, 1.0f) * 256)};
  Append(_vertices, corners);
  for (Vertex& corner : std::span(_vertices).subspan(firstVertex)) {
    corner.position = toWorld.Point(corner.position);
    for (int i = 0; i < 4; ++i) corner.colour[i] = static_cast<uint8_t>(corner.colour[i] * share[i] >> 8);
  }
  Append(_triangles, triangles);
  for (uint32_t& index : std::span(_triangles).subspan(firstIndex)) index += static_cast<uint32_t>(firstVertex);
  if (!_clips.empty()) ClipTriangles(firstIndex, firstVertex);
  _batches.back().count += static_cast<int>(_triangles.size() - firstIndex);
}

void DrawList::Begin(const Paint& paint) {
  if (!_batches.empty()) {
    const Batch& last = _batches.back();
    if (Same(last.paint, last.ownStamp, last.slotStamp, paint)) return;
  }
  _batches.push_back({paint, paint.own ? paint.own->Stamp() : 0, paint.slot ? paint.slot->Stamp() : 0,
                      static_cast<int>(_triangles.size()), 0});
}

void DrawList::PushClip(const std::array<Vector3, 4>& corners) {
  Clip clip;
  Vector2 up = corners[2] - corners[0], down = corners[3] - corners[1];
  float area = up.x * down.y - up.y * down.x;  // tells which way round the corners go: a mirrored mask turns them
  for (int i = 0; i < 4; ++i) {
    Vector2 a = corners[i], along = corners[(i + 1) % 4] - corners[i];
    Vector2 inward = area > 0 ? Vector2(-along.y, along.x) : Vector2(along.y, -along.x);
    clip.edges[i] = {inward.x, inward.y, -Vector2::Dot(inward, a)};
  }
  if (area == 0) clip.edges[0] = {0, 0, -1};  // nothing is inside
  _clips.push_back(clip);
}
void DrawList::PopClip() { _clips.pop_back(); }
void DrawList::DropClips() { _clips.clear(); }

/// Cuts the triangles added last against all clips; most lie wholly inside or outside and are kept or dropped whole.
void DrawList::ClipTriangles(size_t firstIndex, size_t firstVertex) {
  bool cuts = false;
  for (size_t at = firstVertex; at < _vertices.size() && !cuts; ++at)
    for (const Clip& clip : _clips)
      for (const Vector3& edge : clip.edges) cuts = cuts || Inside(edge, _vertices[at].position) < 0;
  if (!cuts) return;

  _clipped.assign(_triangles.begin() + static_cast<ptrdiff_t>(firstIndex), _triangles.end());
  _triangles.resize(firstIndex);
  for (size_t at = 0; at + 2 < _clipped.size(); at += 3) {
    _polygon.clear();
    for (size_t i = 0; i < 3; ++i) _polygon.push_back(_vertices[_clipped[at + i]]);
    for (const Clip& clip : _clips) {
      for (const Vector3& edge : clip.edges) {
        _cut.clear();
        for (size_t i = 0; i < _polygon.size(); ++i) {
          const Vertex &a = _polygon[i], &b = _polygon[(i + 1) % _polygon.size()];
          float from = Inside(edge, a.position), to = Inside(edge, b.position);
          if (from >= 0) _cut.push_back(a);
          if ((from >= 0) != (to >= 0)) _cut.push_back(Between(a, b, from / (from - to)));
        }
        std::swap(_polygon, _cut);
      }
    }
    if (_polygon.size() < 3) continue;
    uint32_t first = static_cast<uint32_t>(_vertices.size());
    _vertices.insert(_vertices.end(), _polygon.begin(), _polygon.end());
    for (uint32_t i = 2; i < _polygon.size(); ++i)
      _triangles.insert(_triangles.end(), {first, first + i - 1, first + i});
  }
}

void DrawList::Bind(const Shader& shader, const Batch& batch) {
  static const ParamKey Picture = Material::PictureKey();
  const Paint& paint = batch.paint;
  const DrawValues *material = &paint.material->Values(), *globals = &Shaders::Globals();
  int unit = 0;
  for (const Shader::Parameter& parameter : shader.Parameters()) {
    ParamKey key = parameter.key;
    if (parameter.uniform < 0) continue;
    if (parameter.kind != Shader::Kind::Texture) {
      SetNumbers(parameter, Uppermost({paint.slot, paint.own, material, globals, &shader.Defaults()}, key));
      continue;
    }
    const Texture* texture = Uppermost({paint.slot, paint.own}, key).Texture(key).Get();
    if (!texture && key == Picture) texture = paint.picture;
    if (!texture) texture = Uppermost({material, globals}, key).Texture(key).Get();
    if (!texture) texture = shader.Defaults().Texture(key).Get();
    Graphics::ActiveUnit(unit);
    texture->Bind();
    Graphics::SetInteger(parameter.uniform, unit++);
  }
}

/// Where the box around its corners lies in the view, which goes from -1 to 1.
Rect DrawList::Reach(const Batch& batch, const Matrix& view) const {
  uint32_t first = UINT32_MAX, last = 0;
  for (uint32_t corner : std::span(_triangles).subspan(batch.first, batch.count))
    first = std::min(first, corner), last = std::max(last, corner);
  Vector3 least = _vertices[first].position, most = least;
  for (const Vertex& corner : std::span(_vertices).subspan(first, last + 1 - first)) {
    const Vector3& at = corner.position;
    least = {std::min(least.x, at.x), std::min(least.y, at.y), std::min(least.z, at.z)};
    most = {std::max(most.x, at.x), std::max(most.y, at.y), std::max(most.z, at.z)};
  }
  Vector2 low(1, 1), high(-1, -1);
  for (int corner = 0; corner < 8; ++corner) {
    Vector3 at =
        view.Point({(corner & 1 ? most : least).x, (corner & 2 ? most : least).y, (corner & 4 ? most : least).z});
    low = {std::min(low.x, at.x), std::min(low.y, at.y)}, high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void DrawList::Flush(const Matrix& view, const Shader* with) {
  if (Graphics::Ready() && !_triangles.empty()) {
    Graphics::Upload(_vertices, _triangles);
    const Shader* current = nullptr;
    auto use = [&](const Shader* shader) { return shader && (shader == current || shader->Use(view)); };
    for (const Batch& batch : _batches) {
      const Shader* shader = with ? with : batch.paint.material->ShaderOf().Get();
      if (batch.count == 0) continue;
      if (!use(shader)) shader = &Shaders::Plain();
      if (!use(shader)) continue;
      current = shader;
      Graphics::SetBlend(shader->Blending());
      Bind(*shader, batch);
      if (batch.paint.once)
        Graphics::DrawOnce(batch.first, batch.count, batch.veiling, Reach(batch, view));
      else
        Graphics::Draw(batch.first, batch.count);
      FrameCounts().calls += batch.paint.once ? 2 : 1;
    }
  }
  FrameCounts().vertices += static_cast<int>(_vertices.size());
  const bool isScene = _batches.size() > 1;  // and no mere copy of a picture
  _vertices.clear(), _triangles.clear(), _batches.clear();
  // Room for a furnished house, so that its first frame need not grow into it.
  if (isScene) _vertices.reserve(1 << 16), _triangles.reserve(1 << 18);
}

}  // namespace engine
