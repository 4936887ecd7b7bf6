#pragma once

namespace engine {
class Image;
class SkeletonImage;
class TextGraphic;
}  // namespace engine
class DecorateItemGroup;
class RepairBaseInfoExData;
class RepairData;

/// One style in the strip. While the player does not own it, it wears a tag.
class DecorateItem : public Component {
 public:
  void InitData(Shared<const RepairBaseInfoExData> row, Ref<DecorateItemGroup> group, bool inScreenplay);
  void SetData(Shared<const RepairBaseInfoExData> row);
  Shared<const RepairBaseInfoExData> GetDecData() const;
  /// None before the repair has one.
  Ref<RepairData> Record() const;
  void SetSelected(bool select, bool force);
  void OnItemClicked();
  void PlayTearLabelAnim();
  /// Leaves only the picture, deaf.
  void Clean();

  Ref<SceneObject> GoldNode;
  Ref<TextGraphic> GoldNumTxt;
  Ref<SceneObject> SelectNode;
  Ref<SceneObject> UnselectNode;
  Ref<SceneObject> DecorateSourceNode;
  Ref<Image> DecorateSource;
  Ref<Image> DecorateIcon;
  Ref<SkeletonImage> Label;
  Ref<DecorateItemGroup> ItemGroup;
  Listeners<void()> OnItemClickedDel;

 private:
  void InitUI();
  void RefreshUI();
  void OnItemClickedHandle();

  Shared<const RepairBaseInfoExData> data;
  bool selected = false;
  bool isPaid = false;
  bool isInScreenplay = false;
};
