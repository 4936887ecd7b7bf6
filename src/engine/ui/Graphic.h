#pragma once
#include <vector>

#include "engine/draw/DrawList.h"
#include "engine/ui/Rectangle.h"

namespace engine {

class Canvas;
class RectangleMask;

/// Triangles of a graphic in its local space, three vertices each.
struct VertexBuffer {
  std::vector<Vertex> corners;
  std::vector<Vertex> inside;  // the opaque part, as quads of four vertices
  /// Adds two triangles: lower left, upper left, upper right; upper right, lower right, lower left.
  void AddQuad(const Rect& area, const Rect& uv, const Colour& colour = {});
  void Clear() {
    corners.clear();
    inside.clear();
  }
};

/// Base class of everything that is visible on a canvas. The mesh is only rebuilt if the graphic itself or its size
/// changes. Moving, rotating, scaling and fading it are cheap.
class Graphic : public Component {
 public:
  const Colour& Tint() const { return _colour; }
  void SetTint(const Colour& colour) { _colour = colour; }
  float Alpha() const { return _colour.a; }
  void SetAlpha(float alpha) { _colour.a = alpha; }
  /// Setting null selects the default material.
  const Asset<Material>& SharedMaterial() const { return _material; }
  void SetSharedMaterial(Asset<Material> material);
  /// If false, presses go through to what is behind the graphic.
  bool TakesPointer() const { return _takesPointer; }
  void SetTakesPointer(bool takes) { _takesPointer = takes; }

  /// The functions below request an update of the layout, the mesh or the material. The update is done once, before the
  /// next drawing.
  void MarkLayoutChanged();
  virtual void MarkVerticesChanged() { _stale = true; }
  virtual void MarkMaterialChanged() { _stale = true; }

  Ref<Rectangle> Area() const;
  Ref<Canvas> CanvasOf() const;
  bool HitBy(Vector2 local) const { return Hit(local); }
  /// An extra mask that is not a parent of this graphic. RectangleMask::Add sets it.
  Ref<RectangleMask> ExtraMask() const { return _extraMask; }
  void SetExtraMask(Ref<RectangleMask> mask);

  /// Called by the canvas, with the combined alpha of the groups above.
  void Draw(DrawList& list, float alpha);
  static int MeshesBuilt();

 protected:
  void OnWake() override;
  /// Builds the mesh. An override may call the base method first and change its result.
  virtual void Fill(VertexBuffer& mesh);
  /// True if a press at this local point hits the graphic. The base method tests the rectangle.
  virtual bool Hit(Vector2 local) const;
  virtual const Texture* Picture() const { return nullptr; }
  virtual const Asset<Material>& DefaultMaterial() const;
  /// Adds the mesh to the draw list. Texts override this, because they have one mesh for each material.
  virtual void AddTo(DrawList& list, const Colour& tint);
  const VertexBuffer& UpdatedMesh();

 private:
  AUTHORED Colour _colour;
  AUTHORED Asset<Material> _material;
  AUTHORED bool _takesPointer = true;
  mutable Ref<Rectangle> _rectangle;
  Ref<RectangleMask> _extraMask;
  VertexBuffer _mesh;
  Rect _builtArea;
  bool _stale = true;
};

}  // namespace engine
