#pragma once

/// Lets a button or an animation load a scene without SceneSwitcher: directly, and without calling the scene listeners.
class SceneSwitchBehaviour : public Component {
 public:
  void SwitchScene();

  int sceneIndex = 0;
};
