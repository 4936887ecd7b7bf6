#include "engine/ui/DistanceField.h"

namespace engine {

void DistanceField::Begin(int width, int height, int reach) {
  _width = width;
  _height = height;
  _maxDistance = static_cast<float>(reach);
  size_t count = static_cast<size_t>(width) * height;
  _nearest.assign(count, _maxDistance * _maxDistance);
  _windingChanges.assign(count, 0);
}

void DistanceField::AddSide(Vector2 from, Vector2 to) {
  if (from == to) return;
  UpdateDistances(from, to);
  RecordWindingChanges(from, to);
}

/// Updates the distances of the pixels near a side of the shape. Skips pixels that are more than `_maxDistance` away,
/// because the picture can't show greater distances.
void DistanceField::UpdateDistances(Vector2 from, Vector2 to) {
  auto first = [this](float a, float b) { return std::max(static_cast<int>(std::min(a, b) - _maxDistance), 0); };
  auto end = [this](float a, float b, int most) {
    return std::min(static_cast<int>(std::max(a, b) + _maxDistance) + 1, most);
  };
  Vector2 along = to - from, share = along / Vector2::Dot(along, along);
  int left = first(from.x, to.x), right = end(from.x, to.x, _width), top = end(from.y, to.y, _height);
  for (int row = first(from.y, to.y); row < top; ++row) {
    float y = static_cast<float>(row) + 0.5f - from.y;
    float* nearest = &_nearest[static_cast<size_t>(row) * _width];
    for (int column = left; column < right; ++column) {
      float x = static_cast<float>(column) + 0.5f - from.x;
      float at = std::min(std::max(x * share.x + y * share.y, 0.0f), 1.0f);
      float dx = x - along.x * at, dy = y - along.y * at;
      nearest[column] = std::min(nearest[column], dx * dx + dy * dy);
    }
  }
}

/// Records where the side crosses each row of pixels. To the right of the crossing, the winding number is 1 higher or
/// lower.
void DistanceField::RecordWindingChanges(Vector2 from, Vector2 to) {
  int way = from.y < to.y ? 1 : -1;
  Vector2 low = way > 0 ? from : to, high = way > 0 ? to : from;
  auto firstPixel = [](float place, int most) {
    return std::clamp(static_cast<int>(std::ceil(place - 0.5f)), 0, most);
  };
  for (int row = firstPixel(low.y, _height), end = firstPixel(high.y, _height); row < end; ++row) {
    float up = (static_cast<float>(row) + 0.5f - low.y) / (high.y - low.y);
    int column = firstPixel(low.x + (high.x - low.x) * up, _width);
    if (column < _width) _windingChanges[static_cast<size_t>(row) * _width + column] += way;
  }
}

const Bytes& DistanceField::Finish() {
  _field.resize(_nearest.size());
  int turns = 0;
  for (size_t at = 0; at < _field.size(); ++at) {
    turns = (at % _width ? turns : 0) + _windingChanges[at];
    float depth = std::sqrt(_nearest[at]) / _maxDistance * (turns ? 1 : -1);
    _field[at] = static_cast<uint8_t>(std::max(128 + depth * 127.5f, 0.0f));
  }
  return _field;
}

}  // namespace engine
