#include "events/courtyard/PPCAConstructMain.h"

#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/ActivityUtil.h"
#include "events/courtyard/ConstructConfigurableActivity.h"

using Tessel::Lua::LuaManager;
using Configer = ConstructActivityConfiger;

void PPCAConstructMain::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  const auto event = ActivityManager::Instance()->GetActivity<ConstructConfigurableActivity>(Configer::GetActId());
  const bool isDecked = ConstructActivityBase::CountUnboughtDecorations(Configer::GetActId()) == 0;
  DoubleTipGo->SetActive(event && event->IsDoubleActOpen() && !isDecked);
  ShowText(AboutText, isDecked ? "UI_Courtyard_Decked" : "UI_Courtyard_About");
  ConstructActivityInstance = event.Get();
  PopPanelConstructActivityMain::UiInit(luaSelf, luaBehaviour);
}

void PPCAConstructMain::UiOnEnterStart() {
  PopPanelConstructActivityMain::UiOnEnterStart();
  WwiseAudioManager::Instance()->PostEvent(Configer::GetSoundPopUpPanel());
}

void PPCAConstructMain::OnTokenClick() {
  const bool isCompleted = ConstructActivityInstance && ConstructActivityInstance->IsCompleted();
  OpenInstead(isCompleted ? Configer::GetPanelDecDone() : Configer::GetPanelIns());
  WwiseAudioManager::Instance()->PostEvent(Configer::GetSoundTokenClick());
}

void PPCAConstructMain::PreviewAllButtonAction() { OpenInstead(Configer::GetPanelPreviewAll()); }

void PPCAConstructMain::OpenInstead(const std::string& panelType) {
  ScriptTable data = LuaManager::NewTable();
  data.Set("onFinish", Callback<void()>(&ConstructConfigurableActivity::OpenMainPanel));
  LuaManager::OpenLuaPanel(panelType, data);
  CloseForNextPanel();
}
