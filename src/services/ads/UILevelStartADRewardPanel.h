#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class Image;
class RichText;
}  // namespace engine

/// The panel "PanelFreeMoves". It shows the bonus that the player gets for a video, and starts the next level. Its data
/// is the same as for the panel "StartLevel". The player can't close it: it closes with its scene, or if the live event
/// of the level has ended in the meantime.
class UILevelStartADRewardPanel : public PopPanelPureCSBase {
 public:
  struct BonusItem {
    Ref<Image> ImgItem;
    Ref<RichText> TxtItemCount;
  };

  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  /// Does nothing, because the player can't close this panel.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  /// Shows the items of the bonus. Its extra moves replace those that were stored for the next level.
  void InitBonusItem(const std::string& bonusId);

  Ref<Button> StartButton;
  Ref<RichText> TxtStart;
  Ref<RichText> TxtTitle;
  Ref<RichText> TxtTip;
  std::vector<BonusItem> BonusItemArray;

 private:
  /// Starts the level, but not before the opening animation of the panel is over.
  void OnStartBtnClick();
  void OnAnimTriggerFinish();
  void EnterPuzzleLevel();
  void CancelLevelStart();

  AUTHORED float _animTime = 2.5f;  // seconds; the level can't start earlier, even if the start button was pressed
  bool _isRetry = false;
  bool _isInExtraLevel = false;
  std::string _extraLevel;
  std::string _specialTitle;
  std::string _fromActivity;
  std::string _fromScene;
  bool _hasClickStartBtn = false;
  bool _isAnimPlayFinish = false;
  std::optional<std::string> _bonusId;
  int _sPlusMoveStep = 0;
};
