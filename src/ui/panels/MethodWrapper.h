#pragma once

namespace engine {
class Animator;
}

/// Plays animator states. Does nothing if there is no animator.
class MethodWrapper {
 public:
  static void AnimatorPlay(Ref<SceneObject> object, const std::string& stateName);
  static void AnimatorPlay(Ref<SceneObject> object, const std::string& stateName, int layer, float normalizedTime);
  static void AnimatorPlayDirectly(Ref<Animator> animator, const std::string& stateName);
};
