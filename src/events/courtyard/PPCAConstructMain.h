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
  /// Opens another panel in place of this one. When the other panel closes, this panel opens again.
  void OpenInstead(const std::string& panelType);
};
