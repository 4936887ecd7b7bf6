#include "content/scripts/LuaBehaviourPanel.h"

namespace Tessel::Lua {

void LuaBehaviourPanel::OnEnterStart() { _onEnterStart.Call(luaIns); }
void LuaBehaviourPanel::OnEnterComplete() { _onEnterComplete.Call(luaIns); }
void LuaBehaviourPanel::OnExitStart() { _onExitStart.Call(luaIns); }
void LuaBehaviourPanel::OnExitComplete() { _onExitComplete.Call(luaIns); }

void LuaBehaviourPanel::InitLocalLuaEnv() {
  LuaBehaviour::InitLocalLuaEnv();
  _onEnterStart = luaIns.Get<ScriptFunction>("OnEnterStart");
  _onEnterComplete = luaIns.Get<ScriptFunction>("OnEnterComplete");
  _onExitStart = luaIns.Get<ScriptFunction>("OnExitStart");
  _onExitComplete = luaIns.Get<ScriptFunction>("OnExitComplete");
}

void LuaBehaviourPanel::SetActionsNull() {
  LuaBehaviour::SetActionsNull();
  _onEnterStart = _onEnterComplete = _onExitStart = _onExitComplete = {};
}

}  // namespace Tessel::Lua
