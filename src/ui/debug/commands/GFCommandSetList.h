#pragma once
#include "ui/debug/commands/GoldenFingerManager.h"

namespace engine {
class Button;
}

/// The page of the command sets.
class GFCommandSetList : public Component {
 public:
  void ResetButtonList();
  void OnButtonClicked(Ref<Button> button);
  void ChooseCommandSet(const std::string& cmdSetName);
  void GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event);

  /// Writes the names on the children behind the first, which is the title, and hides those left over. The last is
  /// copied where there are too few.
  static void Name(Ref<SceneObject> group, std::string_view label, const std::vector<std::string>& names);

  Ref<GoldenFingerManager> GFManager;
  Ref<SceneObject> ItemGroup;
  std::string CurrentCommandSet;

 protected:
  void OnWake() override;
  void OnFirstFrame() override { ResetButtonList(); }
};
