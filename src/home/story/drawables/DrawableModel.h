#pragma once
#include "home/story/drawables/DrawableObject.h"

class AnimationKeyObserver;
class OverrideAnimatorForPerson;
namespace engine {
class ModelDrawing;
}

namespace Tessel::Construct {

/// A 3D body with bones. Supports cross-fades, backward playback, head turns, key frames and skins.
class DrawableModel : public DrawableObject {
 public:
  PROPERTY Ref<OverrideAnimatorForPerson> PersonAnimator() const;

  void Unload() override;
  Ref<Transform> GetTransformFoot() const override;
  PROPERTY float RenderZ() const override;
  /// Shows the mesh of another drawable on this skeleton. To restore the original mesh, pass this object's own
  /// DrawableID.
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
  /// Plays the animation without a cross-fade, and ends a running cross-fade.
  void Show(const std::string& anim, float normalizedTime);
  void Advance(float seconds);
  void ClampTimeToClip();
  void NotifyKeyFrames();
  Ref<ModelDrawing> MakeSkin(const std::string& drawableId);

  Shared<OverrideAnimatorForPerson> _animator;
  Shared<AnimationKeyObserver> _keyObserver;
  Ref<ModelDrawing> _renderer;  // the current skin
  Table<std::string, Ref<ModelDrawing>> _skinDict;
  Ref<Transform> _headBone;
  Quaternion _headPose;  // the head's rotation in the animation; SetHeadDegree() adds to it
  std::string _currentAnim = "zhanli";
  bool _isLastAnimationReverse = false;
  bool _isCrossFading = false;
  std::string _crossFadeTarget;
  float _crossFadeTime = 0;
};

}  // namespace Tessel::Construct
