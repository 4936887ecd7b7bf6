#pragma once
#include "events/courtyard/PopPanelConstructActivityMain.h"

class PPCAConstructMain : public PopPanelConstructActivityMain {
 public:
  void UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) override;
  void UiOnEnterStart() override;
  void OnTokenClick() override;
  void PreviewAllButtonAction() override;

  Ref<SceneObject> DoubleTipGo;
  Ref<RichText> AboutText;

 private:
  /// That panel brings this one back.
  void OpenInstead(const std::string& panelType);
};
