#pragma once
#include <vector>

#include "engine/draw/DrawList.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Canvas;
class RectangleMask;

/// Triangles of a graphic, three corners each, in its own space.
struct VertexBuffer {
  std::vector<Vertex> corners;
  std::vector<Vertex> inside;  // where it is opaque, four corners a quad
  /// Lower left, upper left, upper right, upper right, lower right, lower left.
  void AddQuad(const Rect& area, const Rect& uv, const Colour& colour = {});
  void Clear() {
    corners.clear();
    inside.clear();
  }
};

/// Something that is seen on a canvas. Its mesh is built only after a change of its own; moving, turning, scaling and
/// fading it costs nothing.
class Graphic : public Component {
 public:
  const Colour& Tint() const { return _colour; }
  void SetTint(const Colour& colour) { _colour = colour; }
  float Alpha() const { return _colour.a; }
  void SetAlpha(float alpha) { _colour.a = alpha; }
  /// None: the usual one.
  const Asset<Material>& SharedMaterial() const { return _material; }
  void SetSharedMaterial(Asset<Material> material);
  /// Without it presses go through to what lies below.
  bool TakesPointer() const { return _takesPointer; }
  void SetTakesPointer(bool takes) { _takesPointer = takes; }

  /// Each is done once before drawing.
  void MarkLayout();
  virtual void MarkVertices() { _stale = true; }
  virtual void MarkMaterial() { _stale = true; }

  Ref<Rectangle> Area() const;
  Ref<Canvas> CanvasOf() const;
  bool HitBy(Vector2 local) const { return Hit(local); }
  /// One that cuts it beside those above it; RectangleMask::Add sets it.
  Ref<RectangleMask> OtherMask() const { return _otherMask; }
  void SetOtherMask(Ref<RectangleMask> mask);

  /// For the canvas.
  void Draw(DrawList& list, float alpha);
  static int MeshesBuilt();

 protected:
  void OnWake() override;
  /// An override may take the base's mesh first and change it.
  virtual void Fill(VertexBuffer& mesh);
  /// The base: inside the rectangle.
  virtual bool Hit(Vector2 local) const;
  virtual const Texture* Picture() const { return nullptr; }
  virtual const Asset<Material>& UsualMaterial() const;
  /// Texts draw one mesh for each of their fonts.
  virtual void AddTo(DrawList& list, const Colour& tint);
  const VertexBuffer& MeshNow();

 private:
  AUTHORED Colour _colour;
  AUTHORED Asset<Material> _material;
  AUTHORED bool _takesPointer = true;
  mutable Ref<Rectangle> _rectangle;
  Ref<RectangleMask> _otherMask;
  VertexBuffer _mesh;
  Rect _builtArea;
  bool _stale = true;
};

}  // namespace engine
