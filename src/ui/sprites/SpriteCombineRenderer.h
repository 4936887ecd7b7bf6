#pragma once
#include "ui/sprites/SpriteRecords.h"

/// Draws many sprites of one texture as one mesh. All instances with the same texture share one material.
class SpriteCombineRenderer : public Component {
 public:
  /// Builds the mesh from the world positions in `info`. Afterwards, the mesh moves together with this object.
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
