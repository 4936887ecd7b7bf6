#include "ui/tutorial/TutorialCondition.h"

#include "content/scripts/LuaManager.h"
#include "engine/script/Scripts.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "ui/tutorial/TutorialConfigString.h"

TutorialCondition TutorialCondition::Create(const std::string& config) {
  const auto parsed = TutorialConfigString::Parse(config);
  TutorialCondition condition;
  condition._luaCondition = ScriptGlobal<ScriptFunction>("TutorialCondition.CreateInstance")
                                .Call(parsed.className, parsed.param)
                                .Get<ScriptTable>();
  if (!condition._luaCondition) throw std::invalid_argument("the scripts have no condition " + config);
  return condition;
}

bool TutorialCondition::CheckCondition(const GameTutorialEvent& e) const {
  return Tessel::Lua::LuaManager::CallMethod(_luaCondition, "CheckCondition", e).Get<bool>();
}
