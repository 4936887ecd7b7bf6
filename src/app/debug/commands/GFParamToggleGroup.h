#pragma once
#include "app/debug/commands/GoldenFingerManager.h"

namespace engine {
class Toggle;
}

/// The list of a test command's parameters. Each has a toggle that works like a button: it opens the editor and
/// switches itself off again.
class GFParamToggleGroup : public Component {
 public:
  void ResetToggleList();
  void OnToggleChosen(Ref<Toggle> toggle);
  void EditParameter(const std::string& parName);
  void GFEventHandler(const GoldenFingerManager::GoldenFingerEvent& event);

  Ref<GoldenFingerManager> GFManager;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  Ref<Toggle> ToggleAt(int child) const;
};
