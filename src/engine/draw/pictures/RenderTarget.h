#pragma once
#include "engine/draw/Graphics.h"
#include "engine/draw/pictures/Texture.h"

namespace engine {

class Material;

/// A picture that is drawn into and then read like a texture. As an asset it is a file ".target":
/// { "width": 512, "height": 288, "depth": 0 }, whose path also finds its texture.
class RenderTarget : public Tracked {
 public:
  static constexpr int EveryPass = -1;

  RenderTarget(Asset<Texture> picture, int depthBits) : _picture(std::move(picture)), _depthBits(depthBits) {}
  ~RenderTarget() override;
  /// A texture without pixels of its own, at least 1 × 1.
  static Asset<Texture> Blank(int width, int height);

  /// Lends one with 0, 16 or 24 bits of depth; its content is undefined.
  static Asset<RenderTarget> Take(int width, int height, int depthBits);
  /// It may be lent again at once.
  static void Release(Asset<RenderTarget> target);
  static int Lent();
  /// The frame's step: what nobody has taken for a while is given up.
  static void DropIdle();

  int Width() const { return _picture->Width(); }
  int Height() const { return _picture->Height(); }
  const Asset<Texture>& Picture() const { return _picture; }
  /// Drawing goes here from now on.
  void DrawInto();
  /// Since it was lent.
  bool Written() const { return _written; }

  /// Stretches the source, bound as "_MainTex", over the target; none is the screen. A shader of several passes gives
  /// their number as the default of "_Passes", and is told in "_Pass" which one is drawn.
  static void Copy(Asset<RenderTarget> source, Asset<RenderTarget> target, Asset<Material> material = {},
                   int pass = EveryPass);
  /// The part of the screen that copies go to and come from: that of the camera whose turn it is.
  static void SetScreenArea(const Rect& pixels);
  void CopyScreen();

 private:
  Asset<Texture> _picture;
  int _depthBits;
  Graphics::Target _device;
  int _context = 0;  // that it was made in
  int _idleFrames = 0;
  bool _lent = false, _written = false;
};

}  // namespace engine
