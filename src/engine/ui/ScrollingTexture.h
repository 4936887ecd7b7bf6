#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// Moves the part of the texture that the raw image on its object shows.
class ScrollingTexture : public Component {
 public:
  /// In sizes of the texture.
  Vector2 Offset() const { return _offset; }
  void SetOffset(Vector2 offset);

 protected:
  void OnFrame() override;

 private:
  AUTHORED Vector2 _speed;  // a second
  Vector2 _offset;
};

}  // namespace engine
