#pragma once
#include "engine/motion/tweens/Tween.h"

namespace engine {
class RichText;
}

/// Plays the captions of the opening scene. Starts from the first one each time it is enabled.
class OpeningTextTool : public Component {
 public:
  float FadeInTime = 0.5f;
  float FadeOutTime = 0.5f;
  Ref<RichText> OpeningText;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  Tween textTweenSq;
};
