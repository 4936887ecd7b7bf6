#pragma once
#include "engine/draw/materials/Material.h"

/// Shows the sprites below this object only where a mask texture is opaque. The colour of these sprites is encoded as
/// for facilities: r multiplies the brightness, g is added to it, and a is the alpha.
class AlphaMask : public Component {
 public:
  static constexpr const char* ShaderName = "Alpha Masked/FacilitySprites Alpha Masked - World Coords";

  /// Applies the mask to all sprites that are below this object now.
  void Reset();

  Asset<Texture> MaskTexture;  // outside this texture, its edge pixels are repeated
  Ref<Transform> MaskPlace;    // the texture fills the unit square of this transform; null: of this object's transform
  bool Invert = false;
  bool IsReset = false;  // if true, Reset() runs in the next frame

 protected:
  void OnLateFrame() override;

 private:
  void SetUpMask();
  void UpdateMaskMatrix();
  void ApplyToChildren();

  Asset<Material> _material;
};
