#include "home/scene/batching/AggresiveSpriteCombineRenderer.h"

#include "engine/draw/meshes/Mesh.h"
#include "home/scene/batching/RecordChecks.h"
#include "home/scene/regions/RegionCustomMaterialManager.h"

void AggresiveSpriteCombineRenderer::OnEnabled() {
  if (!info.material) return;
  if (_key.empty()) _key = RegionCustomMaterialManager::MakeKey(info.textureArray);
  _material = RegionCustomMaterialManager::Instance()->FetchSharedMaterial(
      _key, info.material, {this, &AggresiveSpriteCombineRenderer::RefreshMaterial});
  RefreshMaterial();
}

void AggresiveSpriteCombineRenderer::OnDisabled() {
  if (std::exchange(_material, nullptr) && RegionCustomMaterialManager::HasInstance())
    RegionCustomMaterialManager::Instance()->UnregisterSharedMaterial(_key);
}

void AggresiveSpriteCombineRenderer::OnFirstFrame() { Refresh(); }

void AggresiveSpriteCombineRenderer::Refresh() {
  if (info.spriteArray.empty()) return;
  if (!IsRecordValid()) return Log::Error("The merged sprites of {} do not fit together", Object()->Path());
  Object()->GetOrAdd<MeshDrawing>()->SetShape(Merge());
  info = {.material = info.material,
          .textureArray = info.textureArray,
          .alphaTextureArray = info.alphaTextureArray,
          .vertexLength = info.vertexLength,
          .pointIndexLength = info.pointIndexLength};
  RefreshMaterial();
}

bool AggresiveSpriteCombineRenderer::IsRecordValid() const {
  constexpr size_t MaxPairs = 8;
  const size_t count = info.spriteIndexArray.size(), pairs = info.textureArray.size();
  if (!IndexesFit(info.spriteIndexArray, count, info.spriteArray.size()) ||
      !IndexesFit(info.colorIndexArray, count, info.colorArray.size()) ||
      !IndexesFit(info.textureIndexArray, count, pairs) || pairs > MaxPairs ||
      std::min({info.positionArray.size(), info.scaleArray.size(), info.rotationArray.size()}) < count)
    return false;
  ptrdiff_t corners = 0, indexes = 0;
  for (int index : info.spriteIndexArray) {
    const Asset<Sprite>& sprite = info.spriteArray[index];
    if (!sprite) return false;
    corners += std::ssize(sprite->Mesh().corners);
    indexes += std::ssize(sprite->Mesh().triangles);
  }
  return corners == info.vertexLength && indexes == info.pointIndexLength;
}

Asset<Mesh> AggresiveSpriteCombineRenderer::Merge() const {
  std::vector<Vector3> corners;
  std::vector<Vector2> uvs, pairs;
  std::vector<Colour> colours;
  std::vector<uint32_t> triangles;
  const Matrix toOwn = GetTransform()->ToLocal();
  for (size_t j = 0; j < info.spriteIndexArray.size(); ++j) {
    const Sprite& sprite = *info.spriteArray[info.spriteIndexArray[j]];
    const Matrix placing = toOwn * Matrix::Of(info.positionArray[j], info.rotationArray[j], info.scaleArray[j]);
    for (uint16_t corner : sprite.Mesh().triangles) triangles.push_back(corners.size() + corner);
    for (const Vertex& corner : sprite.Mesh().corners) {
      corners.push_back(placing.Point(corner.position));
      uvs.push_back(corner.uv);
    }
    colours.resize(corners.size(), info.colorArray[info.colorIndexArray[j]]);
    pairs.resize(corners.size(), {static_cast<float>(info.textureIndexArray[j]), 0});
  }
  Asset<Mesh> mesh = Asset<Mesh>::Make();
  mesh->Set(corners, uvs, triangles, colours, pairs);
  return mesh;
}

void AggresiveSpriteCombineRenderer::RefreshMaterial() {
  Ref<MeshDrawing> drawing = Object()->Get<MeshDrawing>();
  if (!drawing || !_material) return;
  drawing->SetSharedMaterial(_material);
  auto bind = [this](const std::string& name, const std::vector<Asset<Texture>>& textures) {
    for (size_t i = 0; i < textures.size(); ++i)
      _material->SetTexture(Params::Of(name + std::to_string(i)), textures[i]);
  };
  bind("_Tex", info.textureArray);
  bind("_AlphaTex", info.alphaTextureArray);
}
