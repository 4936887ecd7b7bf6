#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

class PPCWSimpleProgressbar;
class PPCWSublineConstructPreviewNode;
class SublineConstructAct;
namespace engine {
class Rectangle;
class RichText;
class ScrollView;
}  // namespace engine

/// Main panel: shows the decorations that the player can win in the event's levels. Decorations that the player doesn't
/// own yet come first. New decorations are unlocked one after another with an animation.
class PPCASublineConstructMain : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  void UiOnEnterComplete() override;
  void UiSlowUpdate() override;
  void PreviewAllButtonAction();
  /// Scrolls a decoration to the centre. Index 0 is the rightmost one.
  void ScrollNodes(int index, float time);
  /// Unlocks the new decorations, one after another, with an animation.
  void PlayEnterAnim();

  Ref<Button> AllFacilityPreviewButton;
  Ref<Rectangle> FacilityPreviewLayoutRoot;
  Ref<ScrollView> FacilityFrameScrollRect;
  Ref<RichText> RestTimeText;
  Ref<RichText> AboutText;
  Ref<PPCWSimpleProgressbar> ActivityProgressBar;
  Asset<SceneObject> FacilityPreviewPrefab;
  float UnlockAnimInterval = 0;
  float TargetScrollTime = 1;

 private:
  /// Looks the event up each time, because a save from the server recreates it. Returns null if the event no longer
  /// exists.
  Ref<SublineConstructAct> Event() const;
  void InitFacilityPreviews();
  void InitProgressbar();
  Routine PlayEnterAnimCoro();

  std::string _activityId;
  std::vector<Ref<PPCWSublineConstructPreviewNode>> _unlockAnimList;
  std::vector<std::string> _viewGroupIdList;  // group ids of the cells, from right to left
};
