#pragma once

/// The player cannot drag the story camera while this is on.
class StoryBaseControl : public Component {
 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};
