#pragma once
#include "config/sheets/home/RepairBaseInfoExSheet.h"
#include "framework/MarlowGameEvent.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class ScrollView;
}  // namespace engine
class DecorateItem;
class DecorateItemGroup;

/// The panel with the strip of styles. In a quest all styles are free. Otherwise, styles that the player doesn't own
/// cost gold.
class PanelDecorateSelect : public PopPanelPureCSBase {
 public:
  class EventRepairFacilityChanged : public MarlowFramework::MarlowGameEvent {
   public:
    explicit EventRepairFacilityChanged(std::string repairId) : RepairId(std::move(repairId)) {}
    std::string RepairId;
  };
  class EventRepairSelectClose : public MarlowFramework::MarlowGameEvent {};

  static constexpr const char* DecorateItemPath = "Prefabs/UIItem/Decorate/DecorateItem.prefab";
  static constexpr const char* DecorateItemHawaiiBluePath = "Prefabs/UIItem/Decorate/DecorateItem_hawaiiBlue.prefab";
  /// If true, this panel also executes the quest's operations (changes to the home) when it finishes the quest. If
  /// false, the screenplay executes them later. Each use resets the value to true.
  static inline bool IsExecuteQuestLua = true;

  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  /// Closes this panel and cancels the choice of a style.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void OnBtnCancelClicked();
  void OnBtnConfirmClicked();
  /// The animation "Fade" calls this at its end.
  void OnFadeComplete();
  static Asset<SceneObject> GetDecorateItem(const std::string& style);

  Shared<RepairBaseInfoExSheet::RepairDataCentralized> RepairData;
  Ref<DecorateItemGroup> ItemGroup;
  Ref<ScrollView> ItemScroll;
  Ref<SceneObject> ItemsRoot;
  Ref<SceneObject> ConfirmBtnRenderObj;
  Ref<SceneObject> BuyBtnRenderObj;
  Ref<SceneObject> BtnTopMask;
  Ref<SceneObject> BtnCancel;
  Ref<SceneObject> PackageNode;
  Ref<SceneObject> DecoratePackage;
  Ref<SceneObject> TargetMovePosition;
  Ref<SceneObject> PackageText;

  float TearLabelAnimDur = 0.6f;
  float MoveToCenterDur = 0.5f;
  float ScaleUpDur = 0.3f;
  Vector3 MaxScaleVec{1.5f, 1.5f, 1.5f};
  float PackageAnimDur = 2.3f;
  Vector3 AfterPackageOffset{0, 30, 0};
  float AfterPackageMoveDur = 0.2f;
  float AfterPackageStayDur = 2.1f;  // a tap ends it
  Vector3 MoveOutOffset{0, -800, 0};
  float MoveOutDur = 0.45f;

 protected:
  void OnDestroyed() override;

 private:
  void InitItems();
  void FitStrip();
  /// Shows the styles of another facility that the player has selected.
  void OnRepairFacilityChangedEvent(const EventRepairFacilityChanged& event);
  /// Closes this panel, and cancels the choice of a style.
  void OnRepairSelectCloseEvent(const EventRepairSelectClose& event);
  void OnDecorateChange(Ref<DecorateItem> item);
  Shared<const RepairBaseInfoExData> SelectedStyle() const;
  bool OwnsSelected() const;
  void TearLabelThen(Callback<void()> next);
  void OnConfirmItem();
  void Buy();
  void OnPaid(const Shared<const RepairBaseInfoExData>& row);
  void OnConfirmItemSuccess(bool isUseTrophy, bool isChangeFacility);
  Routine PlayPackageAnim(Callback<void()> onComplete);

  Callback<void(std::string)> OnConfirm;
  Callback<void()> OnCancel;
  Callback<void(std::string)> OnIndexChange;
  bool IsInScreenplay = false;
  std::string RepairId;
  bool isExiting = false;  // the player has confirmed a style, or the panel is closing
  std::string PopOutAnim;
  bool IsFadeComplete = false;
};
