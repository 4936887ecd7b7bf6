#pragma once
#include "home/story/animation/AnimationData.h"

class AnimationKeyFrameData;
class ILookAtTarget;

namespace Tessel::Construct {

/// The visible body of a person. It moves only when its owner calls UpdateFrame.
/// Angles are degrees on the screen: 0 points right, 90 at the viewer.
class DrawableObject : public Tracked {
 public:
  enum class DrawType { Model = 0, Spine = 1, Atlas = 2, Texture = 3 };

  static constexpr float CAMERA_DEGREE = 26.4f;
  static constexpr float CAMERA_SIN = 0.44463518f;
  static constexpr float CAMERA_COS = 0.89571178f;
  static constexpr float HeadDegreeMax = 30;

  /// Loads at once, and has called back when it returns. None, with a log line and no call, when the row or the
  /// template is missing.
  static Shared<DrawableObject> CreateObject(const std::string& drawableId,
                                             Callback<void(Shared<DrawableObject>)> onComplete = {});
  static Shared<DrawableObject> CreateObject(DrawType drawType, const std::string& name, const std::string& drawableID,
                                             Callback<void(Shared<DrawableObject>)> onComplete);
  /// Its objects go with the one that the owner has put them under.
  virtual void Unload();
  void Destroy() {}
  void UpdateFrame(float deltaTime);
  void UpdateLogic() {}

  PROPERTY Ref<Transform> MyTransform() const;
  /// The one that turns.
  virtual Ref<Transform> GetTransformFoot() const = 0;
  PROPERTY virtual float RenderZ() const;
  virtual void ChangeSkin(const std::string& drawableId);

  // ---- Animations.
  virtual void PlayAnimation(const std::string& anim, bool isCrossFade) = 0;
  /// From its end; the caller sets a negative scale.
  virtual void PlayReverseAnimation(const std::string& anim);
  virtual bool IsAnimationPlaying(const std::string& anim) const = 0;
  virtual bool IsCurrentAnimationLooping() const;
  /// Seconds within the current pass.
  virtual float GetAnimationTime() const = 0;
  virtual std::optional<AnimationData> GetAnimationData(const std::string& animName) const;
  virtual void TriggerLeftTriggers(const std::string& anim, bool isReverse);
  virtual void SetMoveScale(float scale);
  virtual void SetAnimatorParamFloat(const std::string& name, float value);
  /// Puts transRet where that bone would be at the start of the animation, with the body turned so.
  virtual void SimluteLinkTransform(Ref<Transform> transRet, const std::string& animName, float faceDegree,
                                    const std::string& dummyPath);
  PROPERTY float AnimationScale() const;
  void SetAnimationScale(float scale);

  // ---- Facing.
  float PosToDegree(Vector3 pos) const;
  void LookAt(Vector3 targetPos);
  void LookAtFast(Vector3 targetPos);
  /// Follows it until none is given.
  void LookAtTarget(Ref<ILookAtTarget> target, bool isImmediate);
  void HeadLookAt(Ref<ILookAtTarget> target, bool isImmediate);
  void SetBodyDegreeTarget(float degree, bool isImmediate);
  void SetBodyDegreeTarget(Vector3 posTarget, bool isImmediate);
  void SetHeadDegreeTarget(float degree, bool isImmediate);
  void SetHeadDegreeTarget(Vector3 posTarget, bool isImmediate);
  PROPERTY float CurrentBodyDegree() const;
  PROPERTY float TargetBodyDegree() const;
  void SetTargetBodyDegree(float degree);
  /// From the body's direction.
  PROPERTY float HeadTargetDegree() const;

  // ---- Fading.
  PROPERTY float Alpha() const;
  void SetAlphaTarget(float alpha, bool isImmediate);

  static void Log(const std::string& str);

  static inline bool sDebug = false;
  static inline std::vector<Ref<DrawableObject>> sDrawableObjList;
  DrawType DrawableDrawType = DrawType::Model;
  std::string DrawableID;
  Callback<void(Shared<const AnimationKeyFrameData>)> OnAnimationKeyTrigger;
  bool IsUseAnimationFace = false;      // a turning animation has the facing
  bool IsUseAnimationFaceOver = false;  // the next animation hands it back

 protected:
  /// A copy of the template; none when it is missing.
  static Ref<SceneObject> LoadPrefab(const std::string& folder, const std::string& name);
  /// False when there is nothing to show.
  virtual bool Init(const std::string& name) = 0;
  virtual void UpdateFrameSelf(float deltaTime) = 0;
  virtual void SetBodyDegree(float degree) = 0;
  virtual void SetHeadDegree(float degree);
  virtual void SetAlpha(float alpha) = 0;

  Ref<Transform> _transform;

 private:
  void UpdateFace();
  void UpdateAlpha();

  float _animationScale = 1;
  float _bodyDegree = 0;
  float _bodyDegreeTarget = 0;
  Ref<ILookAtTarget> _bodyLookTarget;
  float _headCurrentDegree = 0;
  float _headTargetDegree = 0;
  Ref<ILookAtTarget> _headTarget;
  float _currentAlpha = 1;
  float _currentAlphaTarget = 1;
};

}  // namespace Tessel::Construct
