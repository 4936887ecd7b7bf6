#include "events/courtyard/PopPanelCAPreviewAll.h"

#include "events/courtyard/ConstructActivityConfiger.h"

void PopPanelCAPreviewAll::UiInitWithData(const ScriptTable& luaData) {
  if (luaData) _finishAction = luaData.Get<Callback<void()>>("onFinish");
}

void PopPanelCAPreviewAll::UiOnEnterStart() {
  WwiseAudioManager::Instance()->PostEvent(ConstructActivityConfiger::GetSoundPopUpPanel());
}

void PopPanelCAPreviewAll::UiOnExitComplete() {
  PopPanelPureCSBase::UiOnExitComplete();
  _finishAction();
}
