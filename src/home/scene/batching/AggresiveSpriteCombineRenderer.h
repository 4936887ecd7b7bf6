#pragma once
#include "engine/draw/materials/Material.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {
class Mesh;
}

/// Sprites of several textures at their places in the world. The lists of indexes and places have one entry for each.
struct AggresiveSpriteCombineInfo {
  std::vector<Asset<Sprite>> spriteArray;
  std::vector<int> spriteIndexArray;
  std::vector<Colour> colorArray;
  std::vector<int> colorIndexArray;
  std::vector<Vector3> positionArray;
  std::vector<Vector3> scaleArray;
  std::vector<Quaternion> rotationArray;
  Asset<Material> material;
  std::vector<int> textureIndexArray;
  std::vector<int> squeezeIndexArray;
  std::vector<Asset<Texture>> textureArray;
  std::vector<Asset<Texture>> alphaTextureArray;  // none where a texture's own alpha is enough
  int vertexLength = 0;
  int pointIndexLength = 0;
};

/// Draws its record as one mesh, which has one depth and is not dimmed with a region. All that show the same textures
/// share one material.
class AggresiveSpriteCombineRenderer : public Component {
 public:
  /// Builds the mesh and lets go of what only that needed.
  void Refresh();
  void RefreshMaterial();

  AggresiveSpriteCombineInfo info;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFirstFrame() override;

 private:
  bool RecordFits() const;
  Asset<Mesh> Merge() const;

  Asset<Material> _material;
  std::string _key;
};
