#pragma once

namespace engine {
class Animator;
}

struct AnimatorUtility {
  /// Returns the length in seconds, or 0 if the animator or the clip doesn't exist.
  static float GetClipLength(Ref<Animator> animator, const std::string& animationName);
};
