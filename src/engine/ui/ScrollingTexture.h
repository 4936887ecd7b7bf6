#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// Scrolls the texture of the RawImage on its object.
class ScrollingTexture : public Component {
 public:
  /// The offset in sizes of the texture: 1 is the texture's whole width or height.
  Vector2 Offset() const { return _offset; }
  void SetOffset(Vector2 offset);

 protected:
  void OnFrame() override;

 private:
  AUTHORED Vector2 _speed;  // in texture sizes per second
  Vector2 _offset;
};

}  // namespace engine
