#pragma once
#include "home/story/drawables/DrawableObject.h"

class AnimationKeyObserver;
class OverrideAnimatorForPerson;
namespace engine {
class ModelDrawing;
}

namespace Tessel::Construct {

/// A body with bones: it cross-fades, plays backwards, turns its head, tells key frames and changes its skin.
class DrawableModel : public DrawableObject {
 public:
  PROPERTY Ref<OverrideAnimatorForPerson> PersonAnimator() const;

  void Unload() override;
  Ref<Transform> GetTransformFoot() const override;
  PROPERTY float RenderZ() const override;
  /// Another drawable's mesh on these bones; its own id brings the first one back.
  void ChangeSkin(const std::string& drawableId) override;

  void PlayAnimation(const std::string& anim, bool isCrossFade) override;
  void PlayReverseAnimation(const std::string& anim) override;
  bool IsAnimationPlaying(const std::string& anim) const override;
  bool IsCurrentAnimationLooping() const override;
  float GetAnimationTime() const override;
  std::optional<AnimationData> GetAnimationData(const std::string& animName) const override;
  void TriggerLeftTriggers(const std::string& anim, bool isReverse) override;
  void SetMoveScale(float scale) override;
  void SetAnimatorParamFloat(const std::string& name, float value) override;
  void SimluteLinkTransform(Ref<Transform> transRet, const std::string& animName, float faceDegree,
                            const std::string& dummyPath) override;

  static inline std::string PrefabResourcesPath = "Prefab/Model";
  static inline bool sIsUseCrossFade = true;

 protected:
  bool Init(const std::string& name) override;
  void UpdateFrameSelf(float deltaTime) override;
  void SetBodyDegree(float degree) override;
  void SetHeadDegree(float degree) override;
  void SetAlpha(float alpha) override;

 private:
  /// Without a cross-fade, and it ends one that runs.
  void Show(const std::string& anim, float normalizedTime);
  void Advance(float seconds);
  void ReturnIntoClip();
  void TellKeys();
  Ref<ModelDrawing> MakeSkin(const std::string& drawableId);

  Shared<OverrideAnimatorForPerson> _animator;
  Shared<AnimationKeyObserver> _keyObserver;
  Ref<ModelDrawing> _renderer;  // the skin that is shown
  Table<std::string, Ref<ModelDrawing>> _skinDict;
  Ref<Transform> _headBone;
  Quaternion _headPose;  // as the animation has left it
  std::string _currentAnim = "zhanli";
  bool _isLastAnimationReverse = false;
  bool _isCrossFading = false;
  std::string _crossFadeTarget;
  float _crossFadeTime = 0;
};

}  // namespace Tessel::Construct
