#pragma once
#include "engine/motion/Curve.h"
#include "ui/panels/PopPanelPureCSBase.h"

class EventScreenPlayPauseEnter;
class RepairGroupInfoData;
namespace engine {
class Image;
class RichText;
}  // namespace engine

/// Base of the panels that sell a live event's decorations. The home shows the new look already; whatever destroys the
/// panel before its confirm brings the old one back.
class DecorationClaimPanel : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;

  Curve FocusCurve;
  Ref<SceneObject> DecorateBoard;
  Ref<SceneObject> DecIconFrame;
  Ref<Image> DecIcon;
  Ref<RichText> DecNameText;
  float UIFadeDur = 0.1f;
  float CoinReduceAnimDur = 0.25f;
  float ProgressStayTime = 1.2f;

 protected:
  void OnDestroyed() override;
  static void SetPressable(Ref<SceneObject> board, bool isPressable);

  /// Shows the style on no furniture and takes no money.
  void GiveUp();
  /// Writes the style and lets the furniture fade out, ready for the scene that brings it in.
  void Take(Callback<void()> pay);
  // ---- Then the scene plays, up to the pause that bears its name. Its end, however it comes, will do as well.
  void StartPostScreenplay();
  bool IsPostScreenplayOnItsWay() const;
  void ShowFacilities();
  /// From now on nothing is left undone when the panel goes.
  void EndClaim() { _isClaiming = false; }
  bool IsClaiming() const { return _isClaiming; }

  Shared<const RepairGroupInfoData> GroupConfig;  // none without data
  bool isExiting = false;                         // a confirm or an exit is under way

 private:
  void FocusOnFacility() const;
  void OnScreenPlayPause(const EventScreenPlayPauseEnter& event);

  Callback<void()> onCancel;
  Callback<void(std::string)> onConfirm;
  bool _isClaiming = false;
  bool _isPauseReached = false;
};
