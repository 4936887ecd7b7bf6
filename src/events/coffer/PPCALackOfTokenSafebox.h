#pragma once
#include "events/coffer/CofferPanel.h"

/// The coffer holds too little. One button leads to more, every other way back to the main panel.
class PPCALackOfTokenSafebox : public CofferPanel {
 public:
  using CofferPanel::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  Ref<Button> ApplyButton;
};
