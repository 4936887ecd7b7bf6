#include "events/panels/EventMainPanel.h"

#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"

using Tessel::Lua::LuaManager;

// Its data names the event when it greets the player at home. The next pop-up then waits for it.
void EventMainPanel::UiInitWithData(const ScriptTable& luaData) {
  _isFromStartLevel = luaData.Get<bool>("fromStartLevel");
  NeedShowNextPanel = !_isFromStartLevel && !luaData.Get<std::string>(ActivityUtil::LuaTableActIdKey).empty();
}

void EventMainPanel::UiStart() { Click(ApplyButton, {this, &EventMainPanel::ApplyClickAction}); }

void EventMainPanel::ApplyClickAction() {
  NeedShowNextPanel = false;  // or it would open on top of the level's panel
  DoUiExit();
  if (!_isFromStartLevel) ActivityUtil::TryOpenStartLevel();
}

void EventMainPanel::UiSlowUpdate() { ActivityUtil::ActCloseTimeWriteTmp(_activityId, CountDownTimeText); }

void EventMainPanel::UiOnExitStart() {
  if (_isFromStartLevel) ProcessParentPopPanel(LuaManager::EProcessParentPanelType::ReShow);
}
