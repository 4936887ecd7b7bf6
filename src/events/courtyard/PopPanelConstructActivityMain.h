#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

class ConstructActivityBase;
class ConstructActivityProgressBar;
class RepairGroupInfoData;
namespace engine {
class RichText;
}

/// Base of an event's main panel: its tokens, its time, how far the home is decked, and a cell for each decoration.
class PopPanelConstructActivityMain : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiStart() override;
  void UiSlowUpdate() override;
  void UiOnEnterStart() override;
  void UiOnExitStart() override;
  virtual void OnTokenClick() {}
  virtual void PreviewAllButtonAction() {}

  Ref<Button> AllFacilityPreviewButton;
  Ref<Button> TokenButton;  // hangs above the place where it rests
  Ref<RichText> TokenText;
  Ref<Transform> FacilityPreviewLayoutRoot;
  Ref<RichText> RestTimeText;
  Asset<SceneObject> FacilityPreviewPrefab;
  Ref<ConstructActivityProgressBar> ActivityProgressBar;
  std::string PrefabsUiSliderPath;                       // the bar of the panel that sells
  Ref<ConstructActivityBase> ConstructActivityInstance;  // set before UiInit

 protected:
  /// Closes for another panel, which no pop-up may cover.
  void LeadOn();

 private:
  void InitFacilityPreviews();
  void InstantiateFacilityPreview(Shared<const RepairGroupInfoData> actFacility, bool bought);
  void ShowFigures();
  void ShowEvent();
  void DoShowTokenBar();
  void DoHideTokenBar();

  std::string _activityId;
};
