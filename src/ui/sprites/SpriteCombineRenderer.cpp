#include "ui/sprites/SpriteCombineRenderer.h"

#include "engine/draw/meshes/Mesh.h"
#include "home/scene/regions/RegionCustomMaterialManager.h"

void SpriteCombineRenderer::OnEnabled() {
  if (info.spriteArray.empty()) return;
  _key = RegionCustomMaterialManager::MakeKey(info.spriteArray.front()->Picture());
  _material = RegionCustomMaterialManager::Instance()->FetchSharedMaterial(
      _key, info.material, {this, &SpriteCombineRenderer::RefreshMaterial});
  RefreshMaterial();
}

void SpriteCombineRenderer::OnDisabled() {
  if (std::exchange(_material, nullptr)) RegionCustomMaterialManager::Instance()->UnregisterSharedMaterial(_key);
}

void SpriteCombineRenderer::OnFirstFrame() { Refresh(); }

void SpriteCombineRenderer::Refresh() {
  std::vector<Vector3> corners;
  std::vector<Vector2> uvs;
  std::vector<Colour> colours;
  std::vector<uint32_t> triangles;
  Matrix toOwn = GetTransform()->ToLocal();
  for (size_t i = 0; i < info.spriteIndexArray.size(); ++i) {
    const Sprite& sprite = *info.spriteArray.at(info.spriteIndexArray[i]);
    Matrix toWorld = Matrix::Of(info.positionArray.at(i), info.rotationArray.at(i), info.scaleArray.at(i));
    for (uint16_t corner : sprite.Mesh().triangles) triangles.push_back(corners.size() + corner);
    for (const Vertex& corner : sprite.Mesh().corners) {
      corners.push_back(toOwn.Point(toWorld.Point(corner.position)));
      uvs.push_back(corner.uv);
    }
    colours.resize(corners.size(), info.colorArray.at(info.colorIndexArray.at(i)));
  }
  Asset<Mesh> mesh = Asset<Mesh>::Make();
  mesh->Set(corners, uvs, triangles, colours);
  Ref<MeshDrawing> drawing = Object()->GetOrAdd<MeshDrawing>();
  drawing->SetShape(mesh);
  drawing->SetSortingOrder(info.sortingOrder);
  RefreshMaterial();
}

void SpriteCombineRenderer::RefreshMaterial() {
  if (!_material) return;
  _material->SetTexture(Material::MainTextureKey(), info.spriteArray.front()->Picture());
  if (Ref<MeshDrawing> drawing = Object()->Get<MeshDrawing>()) drawing->SetSharedMaterial(_material);
}
