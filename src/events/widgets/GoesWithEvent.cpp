#include "events/widgets/GoesWithEvent.h"

#include "content/scripts/LuaBehaviourPanel.h"
#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "events/ActivityManager.h"
#include "events/ActivityNetStateComponent.h"

using Tessel::Lua::LuaManager;

namespace {

/// Returns true if the event has nothing left to offer. While the game waits for the server's answer, for example
/// without a connection, the last known end of the event is used.
bool IsOver(const ActivityBase& event) {
  const auto told = event.NetActivityState();
  return told && told->IsWaiting() ? event.SecondsToClose() <= 0 : !event.CanTakePartOrBuy();
}

/// Closes the panel if it is the top one and accepts clicks. Otherwise CloseIfEventOver() tries again a second later.
void CloseIfOnTop(const ScriptTable& panel) {
  const auto top = LuaManager::CallMethod(ScriptGlobal<ScriptTable>("UIManager.Instance"), "Top").Get<ScriptTable>();
  if (top == panel && LuaManager::CanClick()) LuaManager::CallMethod(panel, "Close");
}

}  // namespace

void GoesWithEvent::OnWake() { Listen("OnSecond", {this, &GoesWithEvent::CloseIfEventOver}); }

void GoesWithEvent::CloseIfEventOver() {
  const auto event = ActivityManager::Instance()->GetActivity(EventId);
  if (!event || !IsOver(*event)) return;
  const auto panel = Object()->Get<Tessel::Lua::LuaBehaviourPanel>();
  if (panel) return CloseIfOnTop(panel->GetLuaInstance());
  Object()->SetActive(false);
}
