#include "puzzle/play/panels/SuccessPanelManager.h"

#include "content/scripts/LuaManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/script/Scripts.h"
#include "engine/ui/Canvas.h"
#include "events/ActivityUniqueEvent.h"
#include "framework/MarlowEventManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/GameMain.h"
#include "puzzle/view/board/GamePuzzleScene.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Lua::LuaManager;

namespace {

constexpr float BoardsFade = 0.2f;

}  // namespace

void SuccessPanelManager::Init() { MarlowEventManager::Listen(this, &SuccessPanelManager::OnActUniEvent); }

void SuccessPanelManager::OnActUniEvent(const ActivityUniqueEvent& e) {
  if (e.Type == ActUniEventType::LevelStart) ClearAllPreSuccData();
}

void SuccessPanelManager::RaisePreSuccess(const std::string& panel, Shared<LevelPanelData> data) {
  _preSuccess.Request(panel, std::move(data));
}

void SuccessPanelManager::RaiseAfterSuccess(const std::string& panel, Shared<LevelPanelData> data) {
  _endSuccess.Request(panel, std::move(data));
}

void SuccessPanelManager::ClearAllPreSuccData() {
  _preSuccess.Clear();
  _endSuccess.Clear();
}

/// Fades out the boards, and opens the first panel. If the player has skipped the bonus round, the boards have holes,
/// which would be visible between two panels.
void SuccessPanelManager::OpenSuccessPanel() {
  const Ref<GamePuzzleScene> scene = GameMain::GamePuzzleScene();
  if (scene && scene->PanCanvsGroup) tweens::FadeTo(scene->PanCanvsGroup, 0, BoardsFade);
  _preSuccess.Restart();
  OpenNextSuccessPanel();
}

void SuccessPanelManager::OpenNextSuccessPanel() {
  if (!_preSuccess.OpenNext()) OpenNormalSuccPanel();
}

void SuccessPanelManager::OpenNormalSuccPanel() {
  if (!LuaManager::OpenLuaPanel("SuccessPanel")) OpenAfterSuccessPanel();
}

void SuccessPanelManager::OpenAfterSuccessPanel() {
  _endSuccess.Restart();
  OpenNextAfterSuccessPanel();
}

void SuccessPanelManager::OpenNextAfterSuccessPanel() {
  if (!_endSuccess.OpenNext()) EndAction();
}

void SuccessPanelManager::EndAction() {
  auto switcher = ScriptGlobal<ScriptTable>("UIEzSceneSwitcher.Instance");
  if (!switcher) return;  // without scripts no other scene can be loaded
  Callback<void()> leave(GameMain::Instance().Get(), &GameMain::LeaveScene);
  LuaManager::CallMethod(switcher, "LoadScene", GameLevelManager::GetLevelFromScene(true), leave, nullptr, false);
}
