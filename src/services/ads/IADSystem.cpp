#include "services/ads/IADSystem.h"

#include "content/scripts/LuaManager.h"
#include "services/ads/ADSystemManager.h"
#include "ui/TranslateManager.h"

namespace Tessel::Advertisement {

void IADSystem::InitAdSDK() {}

ScriptTable IADSystem::GetAbtConfig(E_ADType type) {
  const auto ads = ADSystemManager::Instance();
  return ads->ParseAdConfig(ads->GetDefaultAdConfig(type));
}

bool IADSystem::IsRewardedVideoReady(const std::string&) { return false; }
void IADSystem::ShowRewardedVideo(const std::string&) {}
void IADSystem::RequestRewardedVideo(const std::string&) {}

bool IADSystem::Cooldown::Begin() {
  const double now = Clock::ExactTime();
  if (_lastStart && now - *_lastStart < Seconds) return false;
  _lastStart = now;
  return true;
}

void IADSystem::ShowFailureTip() {
  ScriptTable tip = Lua::LuaManager::NewTable();
  tip.Set("content", TranslateManager::Instance()->Translate("UI_WatchADFail"));
  tip.Set("ShowMask", true);
  Lua::LuaManager::OpenLuaPanel("PanelLoginTips", tip);
}

}  // namespace Tessel::Advertisement
