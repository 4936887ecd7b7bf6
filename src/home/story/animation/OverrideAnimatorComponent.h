#pragma once

/// The folder that contains a person's animation clips. Must be on the same object as the animator.
class OverrideAnimatorComponent : public Component {
 public:
  std::string PATH = "Animation/Ansel";
  std::vector<std::string> notOverrideAnimList;  // states that the controller has; they need no clip
};
