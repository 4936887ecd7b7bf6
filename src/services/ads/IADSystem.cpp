#include "services/ads/IADSystem.h"

#include "content/scripts/LuaManager.h"
#include "ui/TranslateManager.h"

namespace Tessel::Advertisement {

bool IADSystem::Pause::Begin() {
  const float now = Clock::Time();
  if (_began && now - *_began < Seconds) return false;
  _began = now;
  return true;
}

void IADSystem::TellFailure() {
  ScriptTable tip = Lua::LuaManager::NewTable();
  tip.Set("content", TranslateManager::Instance()->Translate("UI_WatchADFail"));
  tip.Set("ShowMask", true);
  Lua::LuaManager::OpenLuaPanel("PanelLoginTips", tip);
}

}  // namespace Tessel::Advertisement
