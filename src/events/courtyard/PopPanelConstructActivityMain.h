#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

class ConstructActivityBase;
class ConstructActivityProgressBar;
class RepairGroupInfoData;
namespace engine {
class RichText;
}

/// Base of the main panel of an event that sells decorations. Shows the tokens, the time left, a progress bar, and a
/// cell for each decoration.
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
  Ref<Button> TokenButton;  // slides down into its place when the panel opens
  Ref<RichText> TokenText;
  Ref<Transform> FacilityPreviewLayoutRoot;
  Ref<RichText> RestTimeText;
  Asset<SceneObject> FacilityPreviewPrefab;
  Ref<ConstructActivityProgressBar> ActivityProgressBar;
  std::string PrefabsUiSliderPath;                       // progress bar for the panel that sells a decoration
  Ref<ConstructActivityBase> ConstructActivityInstance;  // must be set before UiInit()

 protected:
  /// Closes this panel because another panel takes its place.
  void CloseForNextPanel();

 private:
  void InitFacilityPreviews();
  void InstantiateFacilityPreview(Shared<const RepairGroupInfoData> actFacility, bool bought);
  void ShowTokensAndTime();
  void ShowPreviewsAndProgress();
  void DoShowTokenBar();
  void DoHideTokenBar();

  std::string _activityId;
};
