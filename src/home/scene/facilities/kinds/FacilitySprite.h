#pragma once
#include "home/scene/facilities/FacilityRecords.h"

/// A facility that is drawn by one sprite. The name of the sprite ends with the style.
class FacilitySprite : public FacilityBase {
 public:
  using FacilityBase::LoadDrawObject;
  PROPERTY const std::string& spriteName() const { return drawObjName; }
  /// Only stores the name. LoadDrawObject(name) also loads the sprite.
  void SetSpriteName(const std::string& name) { drawObjName = name; }
  PROPERTY bool flipX() const { return selfFlipX; }
  PROPERTY Ref<Tracked> DrawObject() const override;
  void SetDrawObject(Ref<Tracked> value) override;
  void LoadDrawObject(const std::string& objName) override;
  bool IsTrash() const override;
  void DoFadeAlpha(float alpha, float duration) override;
  void OnClick() override;

 protected:
  void copyFromImpl(const FacilityRemodelData& remodelData) override;
  void RefreshColorImpl(bool isIncludeChildren) override;
  void SetVisibleImpl(bool pIsVisible, bool withoutStoring) override;

 private:
  AUTHORED Ref<SpriteDrawing> drawObject;
  AUTHORED bool selfFlipX = false;
};

class FacilitySprite_RemodelData : public FacilityRemodelData {
 public:
  Ref<FacilityBase> Remodel() const override;
  bool IsInitialZeroStyle() const override;

  PROPERTY bool SelfFlipX() const { return s0; }
  PROPERTY uint8_t SortingOrder() const { return s1; }
  /// The size of the tiled area. Zero: the sprite isn't tiled.
  PROPERTY Vector2 TiledSize() const { return s2; }
  PROPERTY const TransformData& SRTransformData() const { return s3; }
  /// The transforms of the objects between the facility and its drawing, the outermost first.
  PROPERTY const std::vector<TransformData>& TileScaleNodes() const { return s4; }

  bool s0 = false;
  uint8_t s1 = 0;
  Vector2 s2;
  TransformData s3;
  std::vector<TransformData> s4;
};
