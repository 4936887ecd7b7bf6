#pragma once

/// Lets a button or an animation load a scene at once, past "Empty" and the listeners.
class SceneSwitchBehaviour : public Component {
 public:
  void SwitchScene();

  int sceneIndex = 0;
};
