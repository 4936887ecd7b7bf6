#pragma once
#include "ui/panels/PopPanelPureCSBase.h"

/// Example panel: logs all its events, locks the UI for five seconds and then closes itself.
class PopPanelPureCSTest1 : public PopPanelPureCSBase {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiInitWithData(const ScriptTable& luaData) override;
  void UiStart() override;
  void UiUpdate() override;
  void UiOnEnterStart() override;
  void UiOnEnterComplete() override;
  void UiOnExitStart() override;
  void UiOnExitComplete() override;

 private:
  void UnlockAndLeave();
};

class PopPanelPureCSTest2 : public PopPanelPureCSBase {
 public:
  void UiOnEnterComplete() override;
};
