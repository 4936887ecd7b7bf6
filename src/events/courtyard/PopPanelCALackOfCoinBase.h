#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// The tokens do not suffice: one button leads to more of them, and every other way back.
class PopPanelCALackOfCoinBase : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnEnterStart() override;
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void OnApplyAction();

  Ref<Button> ApplyButton;

 private:
  Callback<void()> _cancelAction;
  Callback<void()> _applyAction;
};
