#include "ui/panels/MethodWrapper.h"

#include "engine/motion/Animator.h"

void MethodWrapper::AnimatorPlay(Ref<SceneObject> object, const std::string& stateName) {
  AnimatorPlay(object, stateName, 0, 0);
}

void MethodWrapper::AnimatorPlay(Ref<SceneObject> object, const std::string& stateName, int layer,
                                 float normalizedTime) {
  if (Ref<Animator> animator = object ? object->Get<Animator>() : nullptr)
    animator->PlayState(stateName, normalizedTime, layer);
}

void MethodWrapper::AnimatorPlayDirectly(Ref<Animator> animator, const std::string& stateName) {
  if (animator) animator->PlayState(stateName);
}
