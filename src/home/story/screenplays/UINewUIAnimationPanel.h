#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

namespace engine {
class Canvas;
}
class FxObject;

/// The panel "PanelNewUIAnimation". Plays the skeletal animation of one of its children over the home scene, then
/// closes.
class UINewUIAnimationPanel : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void UiOnExitStart() override;

 private:
  void Close();
  void EndAnimation();

  AUTHORED Ref<Canvas> _canvas;
  Ref<FxObject> _fxObj;
  int _fxSpawn = 0;
  Callback<void()> _finishedAction;
  bool _isPlaying = false;
  bool _isClosing = false;
};
