#include "ui/widgets/NameChangeController.h"

#include "content/scripts/LuaManager.h"

using Tessel::Lua::LuaManager;

void NameChangeController::UpdateName(const std::string& nickname) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("name", nickname);
  LuaManager::FireLuaEvent("ChangeNameSetting", data);
}
