#pragma once

namespace engine {
class Image;
class SkeletonImage;
class TextGraphic;
}  // namespace engine
class DecorateItemGroup;
class RepairBaseInfoExData;
class RepairData;

/// An item of the style strip: the icon of one style. A price tag hangs on the icon until the player owns the style.
class DecorateItem : public Component {
 public:
  void InitData(Shared<const RepairBaseInfoExData> row, Ref<DecorateItemGroup> group, bool inScreenplay);
  void SetData(Shared<const RepairBaseInfoExData> row);
  Shared<const RepairBaseInfoExData> GetDecData() const;
  /// Returns the repair's record, or null if it has none yet.
  Ref<RepairData> Record() const;
  void SetSelected(bool select, bool force);
  void OnItemClicked();
  void PlayTearLabelAnim();
  /// Hides everything except the icon, and ignores clicks from now on.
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
