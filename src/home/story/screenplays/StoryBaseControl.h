#pragma once

/// While this component is enabled, the player can't drag the camera.
class StoryBaseControl : public Component {
 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
