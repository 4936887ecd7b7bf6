#include "events/widgets/EventPendant.h"

#include "content/scripts/LuaManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"

using Tessel::Lua::LuaManager;

void OpenPanelOfPendant(const ScriptTable& hostLuaTable, const std::string& panelType) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("fromStartLevel", true);
  LuaManager::OpenSubPopPanel(hostLuaTable, panelType, data, true);
}

void ShowTimeLeft(const std::string& activityId, Ref<RichText> label) {
  ActivityUtil::ActCloseTimeWriteTmp(activityId, label);
}
