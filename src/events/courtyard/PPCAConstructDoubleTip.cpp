#include "events/courtyard/PPCAConstructDoubleTip.h"

#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"
#include "events/courtyard/ConstructActivityConfiger.h"

void PPCAConstructDoubleTip::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  Click(ApplyButton, [panel = this] {
    ActivityUtil::TryOpenStartLevel();
    panel->DoUiExit();
  });
}

void PPCAConstructDoubleTip::UiSlowUpdate() {
  ActivityUtil::ActCloseTimeWriteTmp(ConstructActivityConfiger::GetActId(), RestTimeText);
}

void PPCAConstructDoubleTip::UiOnEnterStart() {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PopUpWindow_Open_Xmas);
}
