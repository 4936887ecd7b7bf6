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

/// Base of the panels that give or sell a live event's decorations. The home shows the new look already; whatever
/// destroys the panel before its confirm brings the old one back. After it the scene brings the thing in, and its pause
/// closes the panel.
class DecorationClaimPanel : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  /// Leaves everything as it was.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void OnBtnConfirmClicked();
  void OnBtnCancelClicked() { DoUiExit(); }
  /// Whether the thing can be had.
  virtual void InitUI(bool canTake);

  Ref<Button> ConfirmButton;
  Curve FocusCurve;
  // Buttons, too. They are deaf while the thing cannot be had.
  Ref<SceneObject> DecorateBoard;
  Ref<SceneObject> DecIconFrame;
  Ref<Image> DecIcon;
  Ref<RichText> DecNameText;
  float UIFadeDur = 0.1f;
  float CoinReduceAnimDur = 0.25f;
  float ProgressStayTime = 1.2f;

 protected:
  void OnDestroyed() override;
  /// One that can confirm, too, if the thing can be had.
  void BindBoard(Ref<SceneObject> board, bool canTake);

  virtual bool CanTake() const = 0;
  /// Writes the style. Who takes a price for it does so first.
  virtual void Take();
  /// While the panel fades.
  virtual void CountPrice() {}
  /// The thing stands in its place. What is still to be seen ends with EndClaim.
  virtual void ShowGain() { EndClaim(); }
  // ---- Where the player is led next, without it.
  virtual void OnCancelled() = 0;
  virtual void OnRefused() = 0;

  /// From now on nothing is left undone when the panel goes.
  void EndClaim() { _isClaiming = false; }

  Shared<const RepairGroupInfoData> GroupConfig;  // none without data
  std::string ActivityId;

 private:
  void FocusOnFacility() const;
  void GiveUp();
  Routine PlayDecorateClaimAnim();
  void StartPostScreenplay();
  bool IsPostScreenplayOnItsWay() const;
  void ShowFacilities();
  void OnRepairSelectCloseEvent(const PanelDecorateSelect::EventRepairSelectClose& event);
  void OnScreenPlayPause(const EventScreenPlayPauseEnter& event);

  Callback<void()> onCancel;
  Callback<void(std::string)> onConfirm;
  bool isExiting = false;  // a confirm or an exit is under way
  bool _isClaiming = false;
  bool _isPauseReached = false;
};
