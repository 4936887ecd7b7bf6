#include "ui/panels/PopPanelSamples.h"

#include "engine/ui/TextGraphic.h"
#include "framework/timers/FrameTimer.h"

void PopPanelPureCSTest1::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  Log::Error("UiInit");
}

void PopPanelPureCSTest1::UiInitWithData(const ScriptTable&) { Log::Error("UiInitWithData"); }
void PopPanelPureCSTest1::UiStart() { Log::Info("UiStart"); }
void PopPanelPureCSTest1::UiUpdate() { Log::Info("UiUpdate {0}", CanUiClick()); }
void PopPanelPureCSTest1::UiOnEnterStart() { Log::Info("UiOnEnterStart"); }
void PopPanelPureCSTest1::UiOnExitStart() { Log::Info("UiOnExitStart"); }

void PopPanelPureCSTest1::UiOnEnterComplete() {
  Log::Info("UiOnEnterComplete");
  GetInjectG("Text0")->SetActive(false);
  GetInjectC<RichText>("Text1")->SetText("ssdsda");
  LockUi(true);
  MarlowFramework::FrameTimer::Start(5, {this, &PopPanelPureCSTest1::UnlockAndLeave});
}

void PopPanelPureCSTest1::UnlockAndLeave() {
  LockUi(false);
  DoUiExit();
}

void PopPanelPureCSTest1::UiOnExitComplete() {
  Log::Info("UiOnExitComplete");
  PopPanelPureCSBase::UiOnExitComplete();
}

void PopPanelPureCSTest2::UiOnEnterComplete() { Log::Error("Panel2 UiOnEnterComplete"); }
