#include "events/courtyard/PPCAConstructDecDoneTip.h"

#include "engine/ui/Control.h"
#include "events/ActivityUtil.h"
#include "events/courtyard/ConstructActivityConfiger.h"

void PPCAConstructDecDoneTip::UiInit(const ScriptTable& luaSelf,
                                     Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  Click(ApplyButton, {this, &PPCAConstructDecDoneTip::OnApplyAction});
}

void PPCAConstructDecDoneTip::UiInitWithData(const ScriptTable& luaData) {
  _finishedAction = luaData.Get<Callback<void()>>("onFinish");
}

void PPCAConstructDecDoneTip::UiOnEnterStart() {
  WwiseAudioManager::Instance()->PostEvent(ConstructActivityConfiger::GetSoundPopUpPanel());
}

void PPCAConstructDecDoneTip::UiOnExitComplete() {
  PopPanelPureCSBase::UiOnExitComplete();
  _finishedAction();
}

void PPCAConstructDecDoneTip::OnApplyAction() {
  _finishedAction = {};  // otherwise the previous panel would open above the level's start panel
  ActivityUtil::TryOpenStartLevel();
  DoUiExit();
}
