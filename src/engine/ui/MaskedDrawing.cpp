#include "engine/ui/MaskedDrawing.h"

#include "engine/ui/Canvas.h"

namespace engine {

std::optional<std::array<Vector3, 4>> MaskedDrawing::ClipCorners() const {
  Ref<RectangleMask> mask = Mask ? Mask : Object()->FindUpwards<RectangleMask>();
  if (!mask || !mask->ActiveAndEnabled()) return {};
  return mask->Object()->Get<Rectangle>()->WorldCorners();
}

}  // namespace engine
