#include "engine/ui/Graphic.h"

#include "engine/draw/materials/Materials.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"

namespace engine {
namespace {
int meshesBuilt = 0;
}  // namespace

void VertexBuffer::AddQuad(const Rect& area, const Rect& uv, const Colour& colour) {
  Vertex low{{area.x, area.y}, {uv.x, uv.y}}, left{{area.x, area.Top()}, {uv.x, uv.Top()}};
  Vertex high{{area.Right(), area.Top()}, {uv.Right(), uv.Top()}}, right{{area.Right(), area.y}, {uv.Right(), uv.y}};
  for (Vertex* corner : {&low, &left, &high, &high, &right, &low}) {
    corner->SetColour(colour);
    corners.push_back(*corner);
  }
}

int Graphic::MeshesBuilt() { return meshesBuilt; }

void Graphic::OnWake() {
  Area();
  if (!_material) _material = DefaultMaterial();
}

/// Returns the rectangle of the object. Adds one if there is none, because panels are filled before they are shown, and
/// then OnWake() hasn't been called yet.
Ref<Rectangle> Graphic::Area() const {
  if (!_rectangle) _rectangle = Rectangle::GetOrAddOn(*this);
  return _rectangle;
}

const Asset<Material>& Graphic::DefaultMaterial() const { return Materials::Sprite(); }

void Graphic::SetSharedMaterial(Asset<Material> material) {
  _material = material ? std::move(material) : DefaultMaterial();
  MarkMaterialChanged();
}

void Graphic::SetExtraMask(Ref<RectangleMask> mask) {
  _extraMask = mask;
  SceneObject::MarkTreeChanged();
}

void Graphic::MarkLayoutChanged() { layout::Mark(_rectangle); }

Ref<Canvas> Graphic::CanvasOf() const { return Object()->FindUpwards<Canvas>(); }

const VertexBuffer& Graphic::UpdatedMesh() {
  Rect area = _rectangle->Local();
  if (std::exchange(_stale, false) || area != _builtArea) {
    _builtArea = area;
    _mesh.Clear();
    Fill(_mesh);
    ++meshesBuilt;
  }
  return _mesh;
}

void Graphic::Draw(DrawList& list, float alpha) {
  Colour tint = _colour;
  tint.a *= alpha;
  if (tint.a > 0) AddTo(list, tint);
}

void Graphic::AddTo(DrawList& list, const Colour& tint) {
  const VertexBuffer& mesh = UpdatedMesh();
  list.Add({_material.Get(), Picture()}, mesh.corners, GetTransform()->ToWorld(), tint, mesh.inside);
}

void Graphic::Fill(VertexBuffer& mesh) { mesh.AddQuad(_rectangle->Local(), {0, 0, 1, 1}); }

bool Graphic::Hit(Vector2 local) const {
  Rect area = _rectangle->Local();
  return local.x >= area.x && local.x <= area.Right() && local.y >= area.y && local.y <= area.Top();
}

}  // namespace engine
