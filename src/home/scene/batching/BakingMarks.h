#pragma once
#include "engine/draw/materials/Material.h"

// These components tell the baking tool which nodes of a prefab belong together. The game doesn't use them.

class MarkForSpriteRepeat : public Component {};

class MarkForAggresiveSpritecombine : public Component {
 public:
  std::vector<Asset<Texture>> textureArray;
  std::vector<Asset<Material>> materialArray;
  Asset<Material> useMaterial;
  std::vector<Ref<SceneObject>> nodeArray;
};

class MarkForMeshCombine : public Component {
 public:
  Asset<Material> material;
  std::vector<Ref<SceneObject>> nodeArray;
};
