#include "events/seaside/SublineConstructInvitation.h"

#include "events/ActivityUtil.h"
#include "events/seaside/SublineConstructAct.h"
#include "services/reports/SensorsAnalysisManager.h"

void SublineConstructInvitation::UiInitWithData(const ScriptTable& luaData) {
  _goBack = luaData.Get<Callback<void()>>(_callbackKey);
  Click(ApplyButton, GetOnApplyClick(luaData.Get<std::string>(ActivityUtil::LuaTableActIdKey)));
}

Callback<void()> SublineConstructInvitation::GetOnApplyClick(const std::string& activityId) {
  return [panel = Ref(this), activityId] { panel->CloseAndOpenLevels(activityId); };
}

void SublineConstructInvitation::CloseAndOpenLevels(const std::string& activityId) {
  SensorsAnalysisManager::Instance()->ActivityUiClick(_report);
  _goBack = {};
  DoUiExit();
  if (const auto event = SublineConstructAct::Find(activityId)) event->OpenSublineLevelPanel();
}

void SublineConstructInvitation::DoUiExit(bool needSound, const std::string& outAnim) {
  PopPanelPureCSBase::DoUiExit(needSound, outAnim);
  std::exchange(_goBack, {})();
}
