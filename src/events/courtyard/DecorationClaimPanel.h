#pragma once
#include "engine/motion/Curve.h"
#include "home/progress/panels/PanelDecorateSelect.h"
#include "ui/panels/PopPanelPureCSBase.h"

class EventScreenPlayPauseEnter;
class RepairGroupInfoData;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// Base of the panels that give or sell an event's decorations. The home already previews the new style. If the panel
/// closes without a confirmation, the old style comes back. After a confirmation a screenplay presents the decoration,
/// and the panel closes when that screenplay reaches its pause point.
class DecorationClaimPanel : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  /// Closes the panel without taking the decoration.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void OnBtnConfirmClicked();
  void OnBtnCancelClicked() { DoUiExit(); }
  /// `canTake`: whether the player can have the decoration.
  virtual void InitUI(bool canTake);

  Ref<Button> ConfirmButton;
  Curve FocusCurve;
  // DecorateBoard and DecIconFrame are confirm buttons, too. They are disabled if the player can't have the decoration.
  Ref<SceneObject> DecorateBoard;
  Ref<SceneObject> DecIconFrame;
  Ref<Image> DecIcon;
  Ref<RichText> DecNameText;
  float UIFadeDur = 0.1f;
  float CoinReduceAnimDur = 0.25f;
  float ProgressStayTime = 1.2f;

 protected:
  void OnDestroyed() override;
  /// Makes `board`, a part of the panel, a confirm button. The button is enabled if `canTake` is true.
  void MakeConfirmButton(Ref<SceneObject> board, bool canTake);

  virtual bool CanClaim() const = 0;
  /// Applies the new style. Derived classes that take a price do that before they call this.
  virtual void Claim();
  /// Called when the panel has faded out, to show that the price is paid.
  virtual void ShowBalanceAfterPurchase() {}
  /// Called when the home shows the decoration. Overrides call EndClaim() when they have shown everything.
  virtual void ShowGain() { EndClaim(); }
  // ---- Called after the panel has closed without taking the decoration, to open what comes next
  virtual void OnCancelled() = 0;
  virtual void OnCannotClaim() = 0;

  /// Marks the purchase as finished, so that the panel closes.
  void EndClaim() { _isClaiming = false; }

  Shared<const RepairGroupInfoData> GroupConfig;  // null if the panel was opened without data
  std::string ActivityId;

 private:
  void FocusOnFacility() const;
  void CallOnCancel();
  Routine PlayDecorateClaimAnim();
  void StartPostScreenplay();
  bool IsWaitingForScreenplayPause() const;
  void FadeInCurrentFacility();
  void OnRepairSelectCloseEvent(const PanelDecorateSelect::EventRepairSelectClose& event);
  void OnScreenPlayPause(const EventScreenPlayPauseEnter& event);

  Callback<void()> onCancel;
  Callback<void(std::string)> onConfirm;
  bool isExiting = false;  // a confirmation or an exit has started
  bool _isClaiming = false;
  bool _isPauseReached = false;
};
