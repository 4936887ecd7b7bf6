#pragma once
#include "engine/draw/Graphics.h"
#include "engine/draw/pictures/Texture.h"

namespace engine {

class Material;

/// A texture that can be drawn into. As an asset, it is a ".target" file: { "width": 512, "height": 288, "depth": 0 }.
/// "depth" is the number of bits in the depth buffer. The same path also loads the texture itself.
class RenderTarget : public Tracked {
 public:
  static constexpr int EveryPass = -1;

  RenderTarget(Asset<Texture> picture, int depthBits) : _picture(std::move(picture)), _depthBits(depthBits) {}
  ~RenderTarget() override;
  /// Returns a texture without pixels in main memory. Its size is at least 1 × 1.
  static Asset<Texture> MakeBlankTexture(int width, int height);

  /// Returns a target from a pool. Its content is undefined. The depth buffer has 0, 16 or 24 bits.
  static Asset<RenderTarget> Acquire(int width, int height, int depthBits);
  /// Returns a target to the pool. The next Acquire() may return the same target.
  static void Release(Asset<RenderTarget> target);
  static int InUseCount();
  /// Called once per frame. Frees targets that haven't been used for a while.
  static void DropIdle();

  int Width() const { return _picture->Width(); }
  int Height() const { return _picture->Height(); }
  const Asset<Texture>& Picture() const { return _picture; }
  /// Makes this the target of all following draw calls.
  void BindForDrawing();
  /// Returns true if something has been drawn into it since Acquire().
  bool HasContent() const { return _written; }

  /// Draws the source over the whole target. A null target is the screen. The material gets the source as "_MainTex". A
  /// shader can need several passes: their number is the default value of its parameter "_Passes", and "_Pass" gets the
  /// number of the current pass.
  static void Copy(Asset<RenderTarget> source, Asset<RenderTarget> target, Asset<Material> material = {},
                   int pass = EveryPass);
  /// Sets the part of the screen that Copy() and CopyFromScreen() use: the area of the camera that is drawing now.
  static void SetScreenCopyArea(const Rect& pixels);
  void CopyFromScreen();

 private:
  Asset<Texture> _picture;
  int _depthBits;
  Graphics::Target _device;
  int _context = 0;  // the OpenGL context of `_device`
  int _idleFrames = 0;
  bool _lent = false, _written = false;
};

}  // namespace engine
