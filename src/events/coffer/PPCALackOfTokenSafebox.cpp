#include "events/coffer/PPCALackOfTokenSafebox.h"

#include "engine/ui/Control.h"
#include "events/ActivityUtil.h"

void PPCALackOfTokenSafebox::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  SafeboxPanel::UiInit(luaSelf, luaBehaviour);
  PlayPanelBgm(EventType::PlayBotBoxDispritedIdle, EventType::StopBotBoxDispritedIdle);
  Click(ApplyButton, [panel = this] {
    panel->SafeboxPanel::DoUiExit(true, "");
    ActivityUtil::TryOpenStartLevel();
  });
}

void PPCALackOfTokenSafebox::DoUiExit(bool needSound, const std::string& outAnim) {
  if (IsClosing()) return;
  SafeboxPanel::DoUiExit(needSound, outAnim);
  OpenMainPanelIfOnOffer();
}
