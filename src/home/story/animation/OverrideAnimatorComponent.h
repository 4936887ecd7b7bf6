#pragma once

/// Beside a figure's animator: where its clips lie.
class OverrideAnimatorComponent : public Component {
 public:
  std::string PATH = "Animation/Ansel";
  std::vector<std::string> notOverrideAnimList;  // the controller's own states
};
