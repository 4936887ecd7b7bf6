#pragma once
#include "engine/motion/tweens/Tween.h"

class DummyStateBase;
class DummyTalkLock;
class PocketDummyInfoData;
namespace engine {
class SkeletonImage;
}

/// A resident of the tower. He lives on the floor on the line, if he has a row for it; its rectangle takes the taps.
class DummyBase : public Component {
 public:
  DummyBase();
  void Init(int index, Ref<DummyTalkLock> talkLock);
  /// Where the floor's ground lies below the parents' top edge. On hiding he fades, and comes back a little later.
  void OnScroll(float groundLine, int centerLayerIndex, float elementSize, bool onScrollHide);
  void SwitchNextState();
  void SwitchHideState();
  void SelfHitAction();
  /// Another one was tapped and talks now.
  void OnOtherHitTalkAction();
  /// None when he has said all: then he does something else.
  std::optional<std::string> BubbleGetNextTalking();
  PROPERTY const DummyStateBase& State() const { return *_dummyState; }

  // ---- For his states.
  bool CanTalk() const;
  void BeginIdle(const char* animation, float least, float most);
  void EndIdleInTime();
  void SetWalkTarget();
  void StopWalk();
  void BeginTalk();
  void BeginHit();
  void EndTalk();
  void Fade(bool isIn);
  void FollowTower();
  void ReturnInTime();

  static constexpr const char* Hit = "Hit";
  static constexpr const char* Idle1 = "Idle0";
  static constexpr const char* Idle2 = "Idle1";
  static constexpr const char* Talk = "Speak";
  static constexpr const char* Walk = "Walk";

  float WalkZoneWidth = 800;  // to either side
  Ref<SkeletonImage> Spine;
  float FadeInTime = 0.2f;
  float FadingTime = 2;  // hidden, after the fade
  float FadeOutTime = 1;
  float Idle01MaxTime = 1;
  float Idle01MinTime = 1;
  float Idle02MaxTime = 1;
  float Idle02MinTime = 1;
  float WalkSpeed = 1;  // units a second
  Shared<const PocketDummyInfoData> DummyInfoData;
  int DummyIndex = 0;
  bool IsOtherOneHitting = false;

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  struct Line {  // of the floor on the line, as it was told last
    float ground = 0;
    int floor = 0;
    float floorHeight = 0;
  };
  void Enter(const DummyStateBase& state);
  void MoveTo(int floor);
  bool IsSeen() const;
  bool IsPressed() const;
  void ChooseStatement(const std::optional<std::vector<int>> PocketDummyInfoData::* list);
  std::optional<std::string> GetNextTalkingString();
  void PlaceAt(float x);

  const DummyStateBase* _dummyState;
  std::optional<int> _curLayerIndex;  // where he lives just now
  Line _tower;
  Vector2 _anchoredPosition;
  Ref<DummyTalkLock> _talkLock;
  Tween _tween, _walkTweener;
  double _fadingTimeStamp = 0;
  double _endIdleTime = 0;
  int _talkingStatementIndex = 0;
  int _talkingStConfigIndex = 0;
};
