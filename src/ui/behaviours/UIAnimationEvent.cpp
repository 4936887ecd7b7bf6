#include "ui/behaviours/UIAnimationEvent.h"

#include "content/scripts/LuaManager.h"

void UIAnimationEvent::FireLuaEvent(const std::string& eventName) {
  Log::Info("FireLuaEvent: {0}", eventName);
  Tessel::Lua::LuaManager::FireLuaEvent(eventName);
}
