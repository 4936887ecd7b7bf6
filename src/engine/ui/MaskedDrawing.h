#pragma once
#include "engine/draw/DrawingClip.h"

namespace engine {

class RectangleMask;

/// Lets a rectangular mask, which by itself cuts only graphics, cut the drawing beside it too.
class MaskedDrawing : public DrawingClip {
 public:
  Ref<RectangleMask> Mask;  // none: the nearest one above

 protected:
  std::optional<std::array<Vector3, 4>> Window() const override;
};

}  // namespace engine
