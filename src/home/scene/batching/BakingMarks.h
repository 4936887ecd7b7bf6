#pragma once
#include "engine/draw/materials/Material.h"

// They tell the baking which nodes of a template belong together; the game does not read them.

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
