#include "engine/ui/ScrollingTexture.h"

#include "engine/core/time/Clock.h"
#include "engine/ui/Image.h"

namespace engine {

void ScrollingTexture::SetOffset(Vector2 offset) {
  _offset = offset;
  Ref<RawImage> image = Object()->Get<RawImage>();
  image->SetUvRect({offset.x, offset.y, image->UvRect().width, image->UvRect().height});
}

void ScrollingTexture::OnFrame() { SetOffset(_offset + _speed * Clock::Delta()); }

}  // namespace engine
