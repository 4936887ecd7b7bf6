#pragma once
#include "engine/draw/materials/Material.h"

/// Shows the sprites below it only where a mask picture is opaque. They read their colour as facilities do.
class AlphaMask : public Component {
 public:
  static constexpr const char* ShaderName = "Alpha Masked/FacilitySprites Alpha Masked - World Coords";

  /// Takes hold of the sprites that hang below it now.
  void Reset();

  Asset<Texture> MaskTexture;  // beyond its edges they go on
  Ref<Transform> MaskPlace;    // the picture is its unit square; none: this object's
  bool Invert = false;
  bool IsReset = false;  // it takes hold in its next step

 protected:
  void OnLateFrame() override;

 private:
  void SetUpMask();
  void FollowMask();
  void ApplyToChildren();

  Asset<Material> _material;
};
