#pragma once
#include "engine/draw/DrawingClip.h"

namespace engine {

class RectangleMask;

/// Makes a RectangleMask also clip the drawing on this object. Without this component the mask only clips graphics.
class MaskedDrawing : public DrawingClip {
 public:
  Ref<RectangleMask> Mask;  // null: the nearest mask above

 protected:
  std::optional<std::array<Vector3, 4>> ClipCorners() const override;
};

}  // namespace engine
