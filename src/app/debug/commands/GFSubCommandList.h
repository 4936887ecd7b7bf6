#pragma once
#include "app/debug/commands/GoldenFingerManager.h"

namespace engine {
class Button;
}

/// The page of the testers' command panel that lists the commands of a set.
class GFSubCommandList : public Component {
 public:
  void ResetButtonList();
  void OnButtonClicked(Ref<Button> button);
  void ChooseSubCommand(const std::string& cmdName);
  void OnBackButtonClicked();
  void GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event);

  Ref<GoldenFingerManager> GFManager;
  Ref<SceneObject> ItemGroup;
  std::string CurrentCommand;

 protected:
  void OnWake() override;
};
