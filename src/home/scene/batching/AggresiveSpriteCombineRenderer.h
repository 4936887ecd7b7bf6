#pragma once
#include "engine/draw/materials/Material.h"
#include "engine/draw/pictures/Sprite.h"

namespace engine {
class Mesh;
}

/// Sprites of several textures that are merged into one mesh. `spriteArray` and `colorArray` list the different sprites
/// and colours. The lists of indexes, positions, scales and rotations have one entry for each sprite that is drawn.
/// Positions are in world space.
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
  std::vector<Asset<Texture>> alphaTextureArray;  // null if the texture has its own alpha
  int vertexLength = 0;
  int pointIndexLength = 0;
};

/// Draws many sprites as one mesh. All of them have the same depth, and they are not darkened while their region is
/// locked. Renderers with the same textures share one material.
class AggresiveSpriteCombineRenderer : public Component {
 public:
  /// Builds the mesh, then frees the data that was only needed for this.
  void Refresh();
  void RefreshMaterial();

  AggresiveSpriteCombineInfo info;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFirstFrame() override;

 private:
  bool IsRecordValid() const;
  Asset<Mesh> Merge() const;

  Asset<Material> _material;
  std::string _key;
};
