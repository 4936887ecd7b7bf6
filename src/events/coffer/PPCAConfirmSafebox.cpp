#include "events/coffer/PPCAConfirmSafebox.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Control.h"
#include "events/coffer/SafeboxActivity.h"

void PPCAConfirmSafebox::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  SafeboxPanel::UiInit(luaSelf, luaBehaviour);
  BoxSpineAnimation->Initialise(false);
  PlayPanelBgm(EventType::PlayBotBoxFullIdle, EventType::StopBotBoxFullIdle);
  Click(ApplyButton, {this, &PPCAConfirmSafebox::ApplyAction});
  Click(CancelButton, [panel = this] { panel->DoUiExit(); });
}

void PPCAConfirmSafebox::UiSlowUpdate() {
  const auto coffer = ActIns();
  // Close the panel when the safebox stops filling. The panel asks whether to buy now or to collect more gold, and
  // collecting is no longer possible.
  if (coffer && coffer->CanTakePartOrBuy() && !coffer->AcceptsGold()) DoUiExit();
}

void PPCAConfirmSafebox::ApplyAction() {
  const auto coffer = ActIns();
  if (!coffer || !coffer->CanBuy()) return DoUiExit();
  BuySafebox([panel = Ref(this)] {
    if (panel) panel->DoUiExit();
  });
}

/// Closes the panel without reopening the main panel, which has nothing to show after the purchase.
void PPCAConfirmSafebox::CloseAfterPurchase() { SafeboxPanel::DoUiExit(false, ""); }

void PPCAConfirmSafebox::DoUiExit(bool needSound, const std::string& outAnim) {
  if (IsClosing()) return;  // otherwise a late answer from the store would reopen the main panel
  SafeboxPanel::DoUiExit(needSound, outAnim);
  OpenMainPanelIfOnOffer();
}
