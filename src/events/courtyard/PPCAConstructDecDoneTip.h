#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// Tells the player that all decorations are bought. The button leads to the next level.
class PPCAConstructDecDoneTip : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnEnterStart() override;
  void UiOnExitComplete() override;
  void OnApplyAction();

  Ref<Button> ApplyButton;

 private:
  Callback<void()> _finishedAction;
};
