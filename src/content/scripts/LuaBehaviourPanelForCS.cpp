#include "content/scripts/LuaBehaviourPanelForCS.h"

#include "content/scripts/LuaManager.h"
#include "ui/panels/PopPanelPureCSBase.h"

namespace Tessel::Lua {

void LuaBehaviourPanelForCS::OnWake() {
  _pPanelCs = Object()->Get<PopPanelPureCSBase>();
  LuaBehaviourPanel::OnWake();
  if (_pPanelCs) _pPanelCs->UiInit(luaIns, this);
  _isReady = true;
}

void LuaBehaviourPanelForCS::InjectEnv() { scriptEnv.Release(); }

void LuaBehaviourPanelForCS::OnFirstFrame() {
  LuaBehaviourPanel::OnFirstFrame();
  if (_pPanelCs) _pPanelCs->UiStart();
}

void LuaBehaviourPanelForCS::OnFrame() {
  LuaBehaviourPanel::OnFrame();
  if (_pPanelCs) _pPanelCs->UiUpdate();
}

void LuaBehaviourPanelForCS::InitWithData(const ScriptTable& data) {
  LuaBehaviourPanel::InitWithData(data);
  _pPanelCs = Object()->Get<PopPanelPureCSBase>();
  if (_pPanelCs) _pPanelCs->UiInitWithData(data);
}

/// Throws if OnWake() has failed. That error was only logged, but an error here closes the panel.
void LuaBehaviourPanelForCS::OnEnterStart() {
  if (!_isReady) throw std::runtime_error(Object()->Name() + " could not be set up");
  LuaBehaviourPanel::OnEnterStart();
  if (_pPanelCs) _pPanelCs->UiOnEnterStart();
}

void LuaBehaviourPanelForCS::OnEnterComplete() {
  LuaBehaviourPanel::OnEnterComplete();
  if (_pPanelCs) _pPanelCs->UiOnEnterComplete();
}

void LuaBehaviourPanelForCS::OnExitStart() {
  LuaBehaviourPanel::OnExitStart();
  if (_pPanelCs) _pPanelCs->UiOnExitStart();
}

void LuaBehaviourPanelForCS::OnExitComplete() {
  LuaBehaviourPanel::OnExitComplete();
  if (Ref<PopPanelPureCSBase> panel = std::exchange(_pPanelCs, nullptr)) panel->UiOnExitComplete();
}

}  // namespace Tessel::Lua
