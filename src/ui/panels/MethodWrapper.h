#pragma once

namespace engine {
class Animator;
}

/// Plays a state where there is an animator to play it, and else does nothing.
class MethodWrapper {
 public:
  static void AnimatorPlay(Ref<SceneObject> object, const std::string& stateName);
  static void AnimatorPlay(Ref<SceneObject> object, const std::string& stateName, int layer, float normalizedTime);
  static void AnimatorPlayDirectly(Ref<Animator> animator, const std::string& stateName);
};
