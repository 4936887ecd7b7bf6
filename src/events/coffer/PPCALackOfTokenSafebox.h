#pragma once
#include "events/coffer/SafeboxPanel.h"

/// Tells the player that the safebox doesn't hold enough gold to be bought. The button leads to the next level. Closing
/// the panel another way reopens the main panel.
class PPCALackOfTokenSafebox : public SafeboxPanel {
 public:
  using SafeboxPanel::DoUiExit;
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  /// Closes this panel and opens the main panel of the safebox.
  void DoUiExit(bool needSound, const std::string& outAnim) override;

  Ref<Button> ApplyButton;
};
