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

/// What the levels of the event bring for the home: first what is still to be had. What is new opens one by one.
class PPCASublineConstructMain : public PopPanelPureCSBase {
 public:
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  void UiOnEnterComplete() override;
  void UiSlowUpdate() override;
  void PreviewAllButtonAction();
  /// Brings a cell to the middle, by its place in the row.
  void ScrollNodes(int index, float time);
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
  /// Made anew after a server's save; none when it is gone.
  Ref<SublineConstructAct> Event() const;
  void InitFacilityPreviews();
  void InitProgressbar();
  Routine PlayEnterAnimCoro();

  std::string _activityId;
  std::vector<Ref<PPCWSublineConstructPreviewNode>> _unlockAnimList;
  std::vector<std::string> _viewGroupIdList;  // in the order of the row, which reads from the right
};
