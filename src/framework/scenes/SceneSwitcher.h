#pragma once
#include "framework/SimpleSingleton.h"
#include "framework/scenes/ISceneSwitchListener.h"

namespace Tessel::Construct {

/// Leads from scene to scene, always through "Empty", so that two scenes never stand in memory together.
class SceneSwitcher : public SimpleSingleton<SceneSwitcher> {
 public:
  /// Ignored during another switch, and its callback never comes then.
  void SwitchScene(const std::string& name, Callback<void()> OnSwitchComplete = {});
  void AddListener(Ref<ISceneSwitchListener> listener);
  void RemoveListener(Ref<ISceneSwitchListener> listener);
  PROPERTY bool IsSwitching() const { return _isSwitching; }
  /// Empty until the first switch.
  PROPERTY const std::string& CurrentSceneName() const { return currentSceneName; }

 private:
  Routine Switch(std::string name, Callback<void()> onComplete);
  void SetCurrentScene(const std::string& name);
  template <class Tell>
  void TellListeners(Tell tell) {
    for (size_t i = 0; i < listenerList.size(); ++i)
      if (Ref<ISceneSwitchListener> listener = listenerList[i])
        WithBorder("a scene listener", [&] { tell(*listener); });
    std::erase(listenerList, Ref<ISceneSwitchListener>());
  }

  std::vector<Ref<ISceneSwitchListener>> listenerList;
  std::string currentSceneName;
  bool _isSwitching = false;
};

}  // namespace Tessel::Construct
