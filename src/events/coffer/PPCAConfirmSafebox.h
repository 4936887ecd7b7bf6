#pragma once
#include "events/coffer/SafeboxPanel.h"

/// Asks whether to buy a safebox that could still collect more gold. When this panel closes, the main panel reopens,
/// except after a purchase.
class PPCAConfirmSafebox : public SafeboxPanel {
 public:
  using SafeboxPanel::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiSlowUpdate() override;
  /// Closes this panel and opens the main panel of the safebox.
  void DoUiExit(bool needSound, const std::string& outAnim) override;
  void ApplyAction();

  Ref<Button> ApplyButton;
  Ref<Button> CancelButton;

 protected:
  void CloseAfterPurchase() override;
};
