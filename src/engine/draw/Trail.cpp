#include "engine/draw/Trail.h"

#include "engine/draw/materials/Materials.h"

namespace engine {

void Trail::OnWake() {
  if (!SharedMaterial()) SetSharedMaterial(Materials::Particle());
}

void Trail::OnDisabled() {
  Drawing::OnDisabled();
  Clear();
}

void Trail::OnLateFrame() {
  const float now = Clock::Time();
  std::erase_if(_points, [&](const Point& point) { return now - point.born >= time; });
  const Vector3 here = GetTransform()->Position();
  if (_points.empty() || Vector2::Distance(_points.back().place, here) >= leastStep) _points.push_back({here, now});
}

void Trail::Fill(DrawList& list, const Camera&) {
  if (_points.size() < 2) return;
  _corners.clear();
  const size_t last = _points.size() - 1;
  Vertex before[2];
  for (size_t at = 0; at <= last; ++at) {
    const float age = (Clock::Time() - _points[at].born) / time;
    const Vector2 along = Vector2(_points[std::min(at + 1, last)].place - _points[at ? at - 1 : 0].place).Normalized();
    const Vector3 aside = Vector2(-along.y, along.x) * (width.At(age) / 2);
    Vertex edge[2] = {{.position = _points[at].place - aside, .uv = {0.5f, 0}},
                      {.position = _points[at].place + aside, .uv = {0.5f, 1}}};
    for (Vertex& corner : edge) corner.SetColour(colour.At(age));
    if (at > 0) _corners.insert(_corners.end(), {before[0], before[1], edge[1], edge[0]});
    std::ranges::copy(edge, before);
  }
  list.AddQuads(PaintOf(0), _corners, Matrix());
}

}  // namespace engine
