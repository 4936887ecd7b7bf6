#pragma once

namespace Tessel::Construct {

class ISceneSwitchListener {
 public:
  virtual ~ISceneSwitchListener() = default;
  /// While the scene that is left still stands.
  virtual void OnSceneExit(const std::string& sceneName, const std::string& nextScene) = 0;
  /// After the new scene has woken.
  virtual void OnSceneEnter(const std::string& sceneName, const std::string& prevScene) = 0;
};

}  // namespace Tessel::Construct
