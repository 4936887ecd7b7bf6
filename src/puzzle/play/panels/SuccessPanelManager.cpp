#include "puzzle/play/panels/SuccessPanelManager.h"

#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/GameMain.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Lua::LuaManager;

void SuccessPanelManager::Init() { MarlowEventManager::Listen(this, &SuccessPanelManager::OnActUniEvent); }

void SuccessPanelManager::OnActUniEvent(const ActivityUniqueEvent& e) {
  if (e.Type == ActUniEventType::LevelStart) ClearAllPreSuccData();
}

void SuccessPanelManager::RaisePreSuccess(const std::string& panel, Shared<LevelPanelData> data) {
  _preSuccess.Raise(panel, std::move(data));
}

void SuccessPanelManager::RaiseAfterSuccess(const std::string& panel, Shared<LevelPanelData> data) {
  _endSuccess.Raise(panel, std::move(data));
}

void SuccessPanelManager::ClearAllPreSuccData() {
  _preSuccess.Clear();
  _endSuccess.Clear();
}

void SuccessPanelManager::OpenSuccessPanel() {
  _preSuccess.Begin();
  OpenNextSuccessPanel();
}

void SuccessPanelManager::OpenNextSuccessPanel() {
  if (!_preSuccess.OpenNext()) OpenNormalSuccPanel();
}

void SuccessPanelManager::OpenNormalSuccPanel() {
  if (!LuaManager::OpenLuaPanel("SuccessPanel")) OpenAfterSuccessPanel();
}

void SuccessPanelManager::OpenAfterSuccessPanel() {
  _endSuccess.Begin();
  OpenNextAfterSuccessPanel();
}

void SuccessPanelManager::OpenNextAfterSuccessPanel() {
  if (!_endSuccess.OpenNext()) EndAction();
}

void SuccessPanelManager::EndAction() {
  auto switcher = ScriptGlobal<ScriptTable>("UIEzSceneSwitcher.Instance");
  if (!switcher) return;  // without scripts there is nowhere to go
  Callback<void()> leave(GameMain::Instance().Get(), &GameMain::LeaveScene);
  LuaManager::CallMethod(switcher, "LoadScene", GameLevelManager::GetLevelFromScene(true), leave, nullptr, false);
}
