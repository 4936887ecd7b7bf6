#pragma once
#include "home/story/animation/AnimationData.h"

class AnimationKeyFrameData;
class ILookAtTarget;

namespace Tessel::Construct {

/// The visible body of a person. It only moves when its owner calls UpdateFrame(). Angles are in degrees: 0 faces right
/// on the screen, 90 faces the camera.
class DrawableObject : public Tracked {
 public:
  enum class DrawType { Model = 0, Spine = 1, Atlas = 2, Texture = 3 };

  static constexpr float CAMERA_DEGREE = 26.4f;
  static constexpr float CAMERA_SIN = 0.44463518f;
  static constexpr float CAMERA_COS = 0.89571178f;
  static constexpr float HeadDegreeMax = 30;

  /// Loads a drawable synchronously and calls `onComplete` before it returns. If the drawable's data or prefab is
  /// missing, logs an error, returns null and doesn't call `onComplete`.
  static Shared<DrawableObject> CreateObject(const std::string& drawableId,
                                             Callback<void(Shared<DrawableObject>)> onComplete = {});
  static Shared<DrawableObject> CreateObject(DrawType drawType, const std::string& name, const std::string& drawableID,
                                             Callback<void(Shared<DrawableObject>)> onComplete);
  /// Doesn't destroy the scene objects: they are children of the owner's object, and are destroyed together with it.
  virtual void Unload();
  /// Does nothing.
  void Destroy() {}
  void UpdateFrame(float deltaTime);
  /// Does nothing.
  void UpdateLogic() {}

  PROPERTY Ref<Transform> MyTransform() const;
  /// Returns the transform that rotates when the body turns.
  virtual Ref<Transform> GetTransformFoot() const = 0;
  PROPERTY virtual float RenderZ() const;
  virtual void ChangeSkin(const std::string& drawableId);

  // ---- Animations.
  virtual void PlayAnimation(const std::string& anim, bool isCrossFade) = 0;
  /// Plays the animation from its end. The caller must also set a negative animation scale.
  virtual void PlayReverseAnimation(const std::string& anim);
  virtual bool IsAnimationPlaying(const std::string& anim) const = 0;
  virtual bool IsCurrentAnimationLooping() const;
  /// Returns the playback time in seconds. For a loop, the time since the current pass began.
  virtual float GetAnimationTime() const = 0;
  virtual std::optional<AnimationData> GetAnimationData(const std::string& animName) const;
  /// If `isReverse` is true, hides the prop that the rest of the animation would have put away.
  virtual void TriggerLeftTriggers(const std::string& anim, bool isReverse);
  /// Sets the playback speed of walk animations, not the size.
  virtual void SetMoveScale(float scale);
  virtual void SetAnimatorParamFloat(const std::string& name, float value);
  /// Sets `transRet` to the place of the bone `dummyPath` at the start of the animation, with the body turned to
  /// `faceDegree`.
  virtual void SimluteLinkTransform(Ref<Transform> transRet, const std::string& animName, float faceDegree,
                                    const std::string& dummyPath);
  /// Returns the playback speed, not a size. It is negative if the animation plays backwards.
  PROPERTY float AnimationScale() const;
  /// Sets the playback speed, not a size. A negative speed plays the animation backwards.
  void SetAnimationScale(float scale);

  // ---- Facing.
  float PosToDegree(Vector3 pos) const;
  /// Turns the body gradually until it faces the position.
  void LookAt(Vector3 targetPos);
  void LookAtFast(Vector3 targetPos);
  /// The body keeps facing the target until LookAtTarget() is called with null.
  void LookAtTarget(Ref<ILookAtTarget> target, bool isImmediate);
  void HeadLookAt(Ref<ILookAtTarget> target, bool isImmediate);
  void SetBodyDegreeTarget(float degree, bool isImmediate);
  void SetBodyDegreeTarget(Vector3 posTarget, bool isImmediate);
  void SetHeadDegreeTarget(float degree, bool isImmediate);
  void SetHeadDegreeTarget(Vector3 posTarget, bool isImmediate);
  PROPERTY float CurrentBodyDegree() const;
  PROPERTY float TargetBodyDegree() const;
  void SetTargetBodyDegree(float degree);
  /// The angle to which the head turns, relative to the direction of the body.
  PROPERTY float HeadTargetDegree() const;

  // ---- Fading.
  PROPERTY float Alpha() const;
  void SetAlphaTarget(float alpha, bool isImmediate);

  /// Logs nothing unless sDebug is true.
  static void Log(const std::string& str);

  static inline bool sDebug = false;
  static inline std::vector<Ref<DrawableObject>> sDrawableObjList;
  DrawType DrawableDrawType = DrawType::Model;
  std::string DrawableID;
  Callback<void(Shared<const AnimationKeyFrameData>)> OnAnimationKeyTrigger;
  bool IsUseAnimationFace = false;      // a turn animation controls the body's direction
  bool IsUseAnimationFaceOver = false;  // the turn animation loses control of the body when the next animation starts

 protected:
  /// Returns a new copy of the prefab, or null if the prefab is missing.
  static Ref<SceneObject> LoadPrefab(const std::string& folder, const std::string& name);
  /// Loads the body. Returns false if something needed is missing.
  virtual bool Init(const std::string& name) = 0;
  /// Advances the animation. UpdateFrame() turns and fades the body.
  virtual void UpdateFrameSelf(float deltaTime) = 0;
  virtual void SetBodyDegree(float degree) = 0;
  virtual void SetHeadDegree(float degree);
  virtual void SetAlpha(float alpha) = 0;

  Ref<Transform> _transform;

 private:
  /// Turns the body and the head one step towards their targets.
  void UpdateFace();
  /// Fades the body one step towards its target alpha.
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
