#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class Image;
class RichText;
}  // namespace engine

/// "PanelFreeMoves": what a video has brought for the next level, and the way into it. Its data are those of
/// "StartLevel". It cannot be closed: it goes with its scene, or when the level's event has ended meanwhile.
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
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void InitBonusItem(const std::string& bonusId);

  Ref<Button> StartButton;
  Ref<RichText> TxtStart;
  Ref<RichText> TxtTitle;
  Ref<RichText> TxtTip;
  std::vector<BonusItem> BonusItemArray;

 private:
  void OnStartBtnClick();
  void OnAnimTriggerFinish();
  void EnterPuzzleLevel();
  void TurnBack();

  AUTHORED float _animTime = 2.5f;  // until then a press waits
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
