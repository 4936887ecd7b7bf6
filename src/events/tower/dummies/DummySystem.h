#pragma once
#include "engine/core/Owned.h"
#include "events/tower/IPocketBuildingScene.h"

class DummyBase;
class DummyTalkLock;
class PopBubbleTalking;

/// The residents. They stand on the floor on the line, and hide while the tower moves fast under a finger.
class DummySystem : public Component, public IPocketMoveWithScrollService {
 public:
  DummySystem();
  ~DummySystem() override;
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  /// Whoever talks falls silent, but for the one who was tapped.
  void DummyHitTalkAction(Ref<DummyBase> hitOne);

  std::vector<Ref<DummyBase>> DummyInstances;
  Ref<::PopBubbleTalking> PopBubbleTalking;
  float GroundLineHeight = 0;  // above a floor's lower edge
  float ScrollFadeOffset = 0;  // they bear so much movement at once

 protected:
  void OnDestroyed() override { DeInit(); }

 private:
  Owned<DummyTalkLock> _talkLock;
  float _lastScrollHeight = 0;
  std::optional<int> _lastCenterLayerIndex;
};
