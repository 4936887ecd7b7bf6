#pragma once
#include "engine/motion/tweens/Tween.h"

class DummyStateBase;
class DummyTalkLock;
class PocketDummyInfoData;
namespace engine {
class SkeletonImage;
}

/// A resident of the tower, who follows the player to the current floor. Residents are only shown on floors for which
/// the PocketDummyInfo sheet has a row with their index. The object's rectangle is the area that can be tapped.
class DummyBase : public Component {
 public:
  DummyBase();
  void Init(int index, Ref<DummyTalkLock> talkLock);
  /// `groundLine` is the distance from the parent's top edge down to the ground of the current floor. If `onScrollHide`
  /// is true, the resident fades out, and comes back a few seconds later.
  void OnScroll(float groundLine, int currentFloor, float elementSize, bool onScrollHide);
  void SwitchNextState();
  void SwitchHideState();
  /// Called when the player has tapped this resident.
  void SelfHitAction();
  /// Stops talking. Called when the player has tapped another resident, who talks now.
  void OnOtherHitTalkAction();
  /// Returns the text key of the next sentence. After the last one, switches to another state and returns nullopt.
  std::optional<std::string> BubbleGetNextTalking();
  PROPERTY const DummyStateBase& State() const { return *_dummyState; }

  // ---- For the resident's states (DummyStates.cpp).
  bool CanTalk() const;
  void BeginIdle(const char* animation, float minSeconds, float maxSeconds);
  void EndIdleIfDue();
  /// Makes the resident walk to a random place on the floor.
  void SetWalkTarget();
  void StopWalk();
  void BeginTalk();
  void BeginHitReaction();
  void EndTalk();
  void Fade(bool isIn);
  void FollowTowerScroll();
  void ReappearIfDue();

  static constexpr const char* Hit = "Hit";
  static constexpr const char* Idle1 = "Idle0";
  static constexpr const char* Idle2 = "Idle1";
  static constexpr const char* Talk = "Speak";
  static constexpr const char* Walk = "Walk";

  float WalkZoneWidth = 800;  // distance from the centre to either side
  Ref<SkeletonImage> Spine;
  float FadeInTime = 0.2f;
  float FadingTime = 2;  // seconds between fading out and fading in
  float FadeOutTime = 1;
  float Idle01MaxTime = 1;
  float Idle01MinTime = 1;
  float Idle02MaxTime = 1;
  float Idle02MinTime = 1;
  float WalkSpeed = 1;  // units per second
  Shared<const PocketDummyInfoData> DummyInfoData;
  int DummyIndex = 0;
  bool IsOtherOneHitting = false;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  struct Line {  // position of the current floor, from the last call of OnScroll()
    float ground = 0;
    int floor = 0;
    float floorHeight = 0;
  };
  void Enter(const DummyStateBase& state);
  /// Loads the resident's data for this floor. Doesn't move the object.
  void SetFloor(int floor);
  bool IsFadedIn() const;
  bool WasPressedThisFrame() const;
  void PickRandomStatement(const std::optional<std::vector<int>> PocketDummyInfoData::* list);
  /// Returns the text key of the next sentence, or nullopt after the last one.
  std::optional<std::string> GetNextTalkingString();
  void PlaceAt(float x);

  const DummyStateBase* _dummyState;
  std::optional<int> _curLayerIndex;  // the resident's floor; empty before the first OnScroll()
  Line _tower;
  Vector2 _anchoredPosition;
  Ref<DummyTalkLock> _talkLock;
  Tween _tween, _walkTweener;
  double _fadingTimeStamp = 0;
  double _endIdleTime = 0;
  int _talkingStatementIndex = 0;
  int _talkingStConfigIndex = 0;
};
