#include "events/coffer/PPCAConfirmSafebox.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/ui/Control.h"
#include "events/coffer/SafeboxActivity.h"

void PPCAConfirmSafebox::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  CofferPanel::UiInit(luaSelf, luaBehaviour);
  BoxSpineAnimation->Initialise(false);
  PlayPanelBgm(EventType::PlayBotBoxFullIdle, EventType::StopBotBoxFullIdle);
  Click(ApplyButton, {this, &PPCAConfirmSafebox::ApplyAction});
  Click(CancelButton, [panel = this] { panel->DoUiExit(); });
}

void PPCAConfirmSafebox::UiSlowUpdate() {
  const auto coffer = ActIns();
  if (coffer && coffer->IsOnOffer() && !coffer->Fills()) DoUiExit();  // the last day has begun: no more will come
}

void PPCAConfirmSafebox::ApplyAction() {
  const auto coffer = ActIns();
  if (!coffer || !coffer->CanBuy()) return DoUiExit();
  Sell([panel = Ref(this)] {
    if (panel) panel->DoUiExit();
  });
}

/// The main panel has nothing more to show.
void PPCAConfirmSafebox::CloseSold() { CofferPanel::DoUiExit(false, ""); }

void PPCAConfirmSafebox::DoUiExit(bool needSound, const std::string& outAnim) {
  if (IsClosing()) return;  // a late answer would open the main panel once more
  CofferPanel::DoUiExit(needSound, outAnim);
  OpenMainPanel();
}
