#include "events/courtyard/PopPanelCALackOfCoinBase.h"

#include "engine/ui/Control.h"
#include "events/courtyard/ConstructActivityConfiger.h"

void PopPanelCALackOfCoinBase::UiInit(const ScriptTable& luaSelf,
                                      Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  Click(ApplyButton, {this, &PopPanelCALackOfCoinBase::OnApplyAction});
}

void PopPanelCALackOfCoinBase::UiInitWithData(const ScriptTable& luaData) {
  if (!luaData) return;
  _cancelAction = luaData.Get<Callback<void()>>("onCancel");
  _applyAction = luaData.Get<Callback<void()>>("onApply");
}

void PopPanelCALackOfCoinBase::UiOnEnterStart() {
  WwiseAudioManager::Instance()->PostEvent(ConstructActivityConfiger::GetSoundPopUpPanel());
}

void PopPanelCALackOfCoinBase::OnApplyAction() {
  _applyAction();
  PopPanelPureCSBase::DoUiExit(true, "");
}

void PopPanelCALackOfCoinBase::DoUiExit(bool needSound, const std::string& outAnim) {
  PopPanelPureCSBase::DoUiExit(needSound, outAnim);
  std::exchange(_cancelAction, {})();
}
