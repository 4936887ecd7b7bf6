#include "events/panels/EventMainPanel.h"

#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"

using Tessel::Lua::LuaManager;

void EventMainPanel::UiInitWithData(const ScriptTable& luaData) {
  _isFromStartLevel = luaData.Get<bool>("fromStartLevel");
}

void EventMainPanel::UiStart() { Click(ApplyButton, {this, &EventMainPanel::ApplyClickAction}); }

void EventMainPanel::ApplyClickAction() {
  DoUiExit();
  if (!_isFromStartLevel) ActivityUtil::TryOpenStartLevel();
}

void EventMainPanel::UiSlowUpdate() { ActivityUtil::ActCloseTimeWriteTmp(_activityId, CountDownTimeText); }

void EventMainPanel::UiOnExitStart() {
  if (_isFromStartLevel) ProcessParentPopPanel(LuaManager::EProcessParentPanelType::ReShow);
}
