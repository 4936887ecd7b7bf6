#pragma once
#include "engine/core/Owned.h"
#include "events/tower/IPocketBuildingScene.h"

class DummyBase;
class DummyTalkLock;
class PopBubbleTalking;

/// Manages the tower's residents. They stand on the current floor. They hide when the current floor changes, or when
/// the player drags the tower fast.
class DummySystem : public Component, public IPocketMoveWithScrollService {
 public:
  DummySystem();
  ~DummySystem() override;
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  /// Called when the player taps a resident. All other residents stop talking.
  void DummyHitTalkAction(Ref<DummyBase> hitOne);

  std::vector<Ref<DummyBase>> DummyInstances;
  Ref<::PopBubbleTalking> PopBubbleTalking;
  float GroundLineHeight = 0;  // height of the ground above a floor's lower edge
  float ScrollFadeOffset = 0;  // residents hide if a drag moves the tower further than this in one step

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  Owned<DummyTalkLock> _talkLock;
  float _lastScrollHeight = 0;
  std::optional<int> _lastCenterLayerIndex;
};
