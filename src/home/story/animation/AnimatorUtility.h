#pragma once

namespace engine {
class Animator;
}

struct AnimatorUtility {
  /// In seconds; 0 without the animator or such a clip.
  static float GetClipLength(Ref<Animator> animator, const std::string& animationName);
};
