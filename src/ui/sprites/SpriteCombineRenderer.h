#pragma once
#include "ui/sprites/SpriteRecords.h"

/// Draws many sprites of one texture as one mesh. All that show that texture share one material.
class SpriteCombineRenderer : public Component {
 public:
  /// Builds the mesh; from then on it moves with the object.
  void Refresh();
  void RefreshMaterial();

  SpriteCombineInfo info;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnFirstFrame() override;

 private:
  Asset<Material> _material;
  std::string _key;
};
