#pragma once

namespace Tessel::Construct {

class ISceneSwitchListener {
 public:
  virtual ~ISceneSwitchListener() = default;
  /// Called before the old scene is unloaded.
  virtual void OnSceneExit(const std::string& sceneName, const std::string& nextScene) = 0;
  /// Called after the new scene was loaded and its components have run OnWake().
  virtual void OnSceneEnter(const std::string& sceneName, const std::string& prevScene) = 0;
};

}  // namespace Tessel::Construct
