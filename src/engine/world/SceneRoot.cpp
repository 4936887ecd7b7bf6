#include "engine/world/SceneRoot.h"

#include "engine/draw/Display.h"
#include "engine/draw/SpriteDrawing.h"

namespace engine {
namespace {

float CoverOffsetAlongAxis(float from, float length, float areaFrom, float areaLength) {
  float least = areaFrom + areaLength - (from + length), most = areaFrom - from;
  return least > most ? (least + most) / 2 : std::clamp(0.0f, least, most);
}

}  // namespace

float SceneRoot::ReferencePixelsPerPixel() const {
  return static_cast<float>(ReferenceWidth) / static_cast<float>(Display::Width());
}

Vector2 CoverOffset(const Rect& content, const Rect& area) {
  return {CoverOffsetAlongAxis(content.x, content.width, area.x, area.width),
          CoverOffsetAlongAxis(content.y, content.height, area.y, area.height)};
}

Bounds BoundsOfPictures(const SceneObject& root) {
  std::optional<Vector3> low, high;
  for (const Ref<SpriteDrawing>& drawing : root.FindAllInTree<SpriteDrawing>()) {
    if (!drawing->Enabled() || !drawing->Picture()) continue;
    Vector2 size = drawing->Size(), pivot = drawing->Picture()->Pivot();
    for (Vector2 share : {Vector2(0, 0), Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)}) {
      Vector3 at = drawing->GetTransform()->PointToWorld({(share.x - pivot.x) * size.x, (share.y - pivot.y) * size.y});
      low = low ? Vector3(std::min(low->x, at.x), std::min(low->y, at.y), std::min(low->z, at.z)) : at;
      high = high ? Vector3(std::max(high->x, at.x), std::max(high->y, at.y), std::max(high->z, at.z)) : at;
    }
  }
  return low ? Bounds{(*low + *high) / 2, *high - *low} : Bounds{root.GetTransform()->Position(), {}};
}

}  // namespace engine
