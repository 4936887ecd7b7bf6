#pragma once
#include "app/debug/commands/GoldenFingerManager.h"

namespace engine {
class Button;
}

/// The page of the testers' command panel that lists the sets of commands.
class GFCommandSetList : public Component {
 public:
  void ResetButtonList();
  void OnButtonClicked(Ref<Button> button);
  void ChooseCommandSet(const std::string& cmdSetName);
  void GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event);

  /// Writes the names to the rows of a list. The first child of `group` is the title, and all others are rows. If there
  /// are too few rows, copies the last one. Hides the rows that aren't needed.
  static void FillRows(Ref<SceneObject> group, std::string_view textChild, const std::vector<std::string>& names);

  Ref<GoldenFingerManager> GFManager;
  Ref<SceneObject> ItemGroup;
  std::string CurrentCommandSet;

 protected:
  void OnWake() override;
  void OnFirstFrame() override { ResetButtonList(); }
};
