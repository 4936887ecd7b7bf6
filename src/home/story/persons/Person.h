#pragma once
#include "engine/motion/Curve.h"
#include "framework/timers/TimedFetchItem.h"
#include "home/scene/facilities/ILookAtTarget.h"
#include "home/story/animation/AnimationData.h"
#include "home/story/paths/NavMeshAgentType.h"
#include "home/story/persons/ReasonsToHide.h"

class ActorController;
class AnimationKeyFrameData;
class FacilityModel;
class FxObject;
class LinkObject;
class PersonAnimationHelper;
class PersonBaseInfoData;
class Region;
namespace engine {
class SpriteDrawing;
}

namespace Tessel::Construct {

class DrawableObject;
class PersonNavMover;

/// A character of the home: a body, its animations and its walks. Every callback may walk, play or pool the same
/// person. Whoever is in no screenplay and is not meant to stay walks home after a while.
class Person : public Component, public ILookAtTarget {
 public:
  static constexpr float DEFAULT_MOVE_SPEED = 3;
  static constexpr float IdleTimeMax = 5;
  static constexpr const char* LinkPath01 = "link01";

  Person();

  // ---- Life.
  void Init(const std::string& personId);
  void OnDrawableObjectLoaded(Shared<DrawableObject> obj);
  void OnSpawn();
  void OnDespawn();
  void Unload();
  void Log(const std::string& str);
  PROPERTY Shared<const PersonBaseInfoData> PersonConf() const;
  void SetPersonConf(Shared<const PersonBaseInfoData> conf);

  // ---- Screenplays.
  PROPERTY Ref<ActorController> CurrentActorController() const;
  void SetCurrentActorController(Ref<ActorController> controller);
  /// False when there is none, or screenplays block.
  bool StopScreenplay();
  void ResetForQuestPlay(bool needClearScreenPlay);

  // ---- Walking. A walk calls back once, on arrival or when it is stopped; a new walk drops the old callback.
  /// Stops a walk.
  void SetPosition(Vector3 targetPos);
  void GotoPosition(Vector3 targetPosition, Callback<void()> onReachTarget = {}, bool isRun = false,
                    float moveSpeed = DEFAULT_MOVE_SPEED, const std::string& specialAnim = {});
  void GoToPathPointOneByOne(const std::vector<Vector3>& points, bool isRun, float moveSpeed,
                             Callback<void()> pOnGoToFinish, const std::string& specialAnim = {});
  void StopMove();
  Vector3 WayEnd() const;
  /// The speed while no walk runs: for those who move the person themselves.
  void ForceSetMoveSpeed(float speed);
  void ChangePersonNavType(NavMeshAgentType agentType);
  void UpdateMove();
  void BackToBorn();
  void OnGoToBornComplete();
  PROPERTY float MoveSpeed() const;
  PROPERTY float AnimationMoveSpeed() const;
  PROPERTY float AnimationRunSpeed() const;
  Ref<Region> GetStandRegion();

  // ---- Animations.
  void PlayAnimation(const std::string& animName);
  void PlayAnimation(const std::vector<std::string>& animationList);
  void PlayReverseAnimation(const std::string& name);
  void ReplaceAnimation(const std::string& originAnim, const std::string& replaceAnim);
  bool IsAnimationPlaying(const std::string& animName) const;
  bool IsAnimationSwitching() const;
  /// It plays or waits for its turn, and does not loop: its end will come.
  bool WillAnimationEnd(const std::string& animName) const;
  void ResetAnim();
  PROPERTY std::string CurrentAnimation() const;
  std::optional<AnimationData> GetAnimationData(const std::string& name) const;
  void ChangeSkin(const std::string& drawableId);
  void UpdateAnimator(float deltaTime);
  /// Comes once, when that animation ends, is skipped or is cut short. There is one for each name.
  void SetAnimationEndCallBack(const std::string& animationName,
                               Callback<void(const std::string&)> OnAnimationComplete);
  void RemoveAnimationEndCallBack(const std::string& animationName);
  void TriggerAnimatonEndCallBack();
  /// Comes once, at the next key of that name.
  void AddKeyFrameEvent(const std::string& keyFrame, Callback<void(Shared<const AnimationKeyFrameData>)> onTrigger);
  void OnAnimationKeyTrigger(Shared<const AnimationKeyFrameData> data);

  static constexpr float BodyWidth = 0.9f;  // as tools/story/places.py reckons it
  /// On the screen, where the floor is half as deep as it is wide.
  static Vector2 OnFloor(Vector3 position) { return {position.x, 2 * position.y}; }

  // ---- Facing, in a drawable's degrees.
  void LookAt(Vector3 pos, bool isImmediate, bool isUseAnimation);
  void LookAt(Ref<ILookAtTarget> target, bool isImmediate);
  void HeadLookAt(Ref<ILookAtTarget> lookAtTarget, bool isImmediate);
  void HeadLookAt(Vector3 pos, bool isImmediate);
  void SetHeadDegree(float degree, bool isImmediate);
  void SetBodyDegree(float degree, bool isImmediate, bool isUseAnimation, const std::string& extraAnimSuffix = {});
  /// Plays a turn, unless the body nearly faces its target.
  void CheckLootAtAnimation(const std::string& extraAnimSuffix);
  void StopLook(bool isImmediate);
  void LookAtCamera(float time, Callback<void()> OnComplete = {});
  Vector3 GetForwardDirection() const;
  Ref<Transform> GetNeckTransform() const;
  Vector3 GetLookAtWorldPos() const override;

  // ---- Being seen.
  PROPERTY float Alpha() const;
  void SetAlpha(float alpha, bool isImmediate);
  PROPERTY bool IsVisible() const;
  /// He is seen while nobody has a reason to hide him.
  void SetVisible(bool pIsVisible, bool isImmediate = false, const std::string& reason = {});
  bool IsHiddenFor(const std::string& reason) const;
  void SetShadowVisible(bool isVisible);
  void UpdateShadow();
  void SetScale(float targetScale, float timeScale);
  void AddFx(Ref<FxObject> fx);
  void RemoveAllFx();

  // ---- Talk and taps.
  /// Of a hidden person, and while the player taps wildly, nothing is shown, and it calls back at once.
  void ShowTalk(const std::string& text, bool isAutoDestroy, Callback<void()> onTalkComplete, float autoCloseTime);
  void ShowFreqClickTalk(const std::string& text);
  void ShowComicTalk(const std::string& text);
  void StopComicTalk();
  void HideTalk();
  void OnClick();
  /// Whoever he is just passing stands there.
  PROPERTY bool IsInTheWay() const;
  // He mostly stands in the middle of the view, where drags begin.
  void OnPress(bool isPressed);
  void OnDrag(Vector2 delta);
  /// He takes taps while he is seen.
  void SetColliderAvailable(bool pIsAvailable);

  // ---- Props.
  /// With modelGo he takes that object of a facility instead of the set's own props.
  void ShowLinkObject(const std::string& linkId, bool isImmediate = false, Ref<SceneObject> modelGo = {});
  void HideLinkObject(bool isImmediate = false);
  /// Only when that set is shown. Pass a std::string: a literal would be taken for the flag.
  void HideLinkObject(const std::string& linkId);
  /// The animations that the set replaces stay replaced.
  void HideLinkObjectAtAnimStart(bool isImmediate);
  PROPERTY const std::string& CurrentLinkId() const;
  PROPERTY const std::vector<Ref<LinkObject>>& CurrentLinkObjList() const;
  /// Where "link01" would be at the start of that animation; good until the next call.
  Ref<Transform> SimluteLinkTransform(const std::string& animationName, Vector3 worldPosition, float faceDegree);
  void SetInteractionTarget(Ref<Person> person, Vector3 position);
  void ReleaseInteractionTarget();
  void SetBindFacility(Ref<FacilityModel> pFacility);
  Ref<FacilityModel> GetBindFacility() const;

  static inline std::vector<std::string> LinkPaths{"link_R", "link_L", "link01"};
  static inline std::string NeckBoneName = "Bip001/Bip001 Pelvis/Bip001 Spine/Bip001 Spine1/Bip001 Neck";
  static inline std::vector<float> LookAtCameraDegree{45, 135};
  static inline std::vector<std::string> LookAtCameraAnimation{"jingtou_R", "jingtou_L"};

  Ref<Transform> TransShadow;
  Ref<SpriteDrawing> SpriteShadow;
  Ref<Transform> TransTalkPoint;
  Ref<Transform> TransFootShadow;
  Ref<SceneObject> SoundSourceGo;
  Curve RotationDampCurve;  // the share of a step that he takes, by degrees turned in a second
  Curve AngleSpeedCurve;    // the same, by the angle between his way and the x axis
  Curve SpeedAnimCurve;     // the pace of the walk cycle, by his speed over the one that it was made for

  Shared<DrawableObject> drawableObject;  // none without a body
  bool UseFootShadow = false;
  bool IsAnimationAutoIdle = true;

 protected:
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDestroyed() override;

 private:
  const std::string& PersonId() const;
  void FindLinkBones();
  void UpdateScale();
  void AppearAsDue(bool isImmediate);
  void UpdateCollider();
  void UpdateStandRegion(bool isForced);
  void AnswerSingleTap();
  void TurnFromBack();
  size_t NearestLookAtCamera() const;  // its place in the two lists
  void AttachLinkSet(const std::string& linkId, bool isImmediate, Ref<SceneObject> modelGo);
  void ReplaceAnimationsOfLinkSet(const std::string& linkId, bool isShown);
  void PerformKey(const std::string& keyName, const std::string& parameter);

  Shared<const PersonBaseInfoData> _personConf;
  Shared<PersonAnimationHelper> _animHelper;
  Shared<PersonNavMover> _pathHelper;
  TimedFetchItem<Ref<Region>> _currentStandRegion{0.25f};

  Ref<ActorController> _actorController;
  float _lastIdleTime = 0;
  bool _isReturnToBorn = false;

  ReasonsToHide _reasonsToHide;
  bool _takesTaps = false;
  float _currentScale = 1, _targetScale = 1, _scaleTimeScale = 1;
  std::vector<std::pair<Ref<FxObject>, int>> _fxList;  // each with its spawn: a pooled one may have gone to another

  Table<std::string, Callback<void(const std::string&)>> _animationCompleteDict;
  Table<std::string, std::vector<Callback<void(Shared<const AnimationKeyFrameData>)>>> _keyFrameEventDict;

  bool _isCurrentTalkHighFreq = false;
  std::optional<std::string> _comicTalkContent;
  std::string _currentLookCameraAnimation;

  std::string _currentLinkId;
  std::vector<Ref<LinkObject>> _currrentLinkObjList;
  Table<std::string, Ref<Transform>> _transLinkDict;
  Ref<Transform> _transLinkSimulate;
  Ref<Person> _interactionTargetPerson;
  Ref<FacilityModel> _bindFacility;
};

}  // namespace Tessel::Construct

using Tessel::Construct::Person;
