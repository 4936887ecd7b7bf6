#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// Tells the player that they don't have enough tokens. The button calls `onApply`, which leads to more tokens. Closing
/// the panel another way calls `onCancel`.
class PopPanelCALackOfCoinBase : public PopPanelPureCSBase {
 public:
  using PopPanelPureCSBase::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiOnEnterStart() override;
  /// Closes this panel and calls the function for the cancel button.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void OnApplyAction();

  Ref<Button> ApplyButton;

 private:
  Callback<void()> _cancelAction;
  Callback<void()> _applyAction;
};
