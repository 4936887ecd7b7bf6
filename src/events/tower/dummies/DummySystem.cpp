/*
 * Connects the residents to the tower's scrolling and to one shared talk lock. Init() registers
 * for scroll calls and DeInit() cancels that. Each OnScroll() call works out the ground line and
 * whether to hide, then passes the same values to every resident.
 */
#include "events/tower/dummies/DummySystem.h"

#include "engine/ui/Pointers.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/dummies/DummyBase.h"
#include "events/tower/dummies/DummyTalkLock.h"
#include "events/tower/dummies/PopBubbleTalking.h"

DummySystem::DummySystem() = default;
DummySystem::~DummySystem() = default;

void DummySystem::Init() {
  PocketBuildingSceneLocator::GetService().RegisterMoveService(this);
  // Must be created before the loop below, which hands each resident a reference to it.
  _talkLock = std::make_unique<DummyTalkLock>(Callback<void(Ref<DummyBase>)>(this, &DummySystem::DummyHitTalkAction),
                                              PopBubbleTalking);
  for (size_t index = 0; index < DummyInstances.size(); ++index)
    DummyInstances[index]->Init(static_cast<int>(index), _talkLock.get());
}

void DummySystem::DeInit() { PocketBuildingSceneLocator::GetService().CancelMoveService(this); }

void DummySystem::DummyHitTalkAction(Ref<DummyBase> hitOne) {
  for (const auto& dummy : DummyInstances)
    if (dummy != hitOne) dummy->OnOtherHitTalkAction();
}

void DummySystem::OnScroll(int firstIndex, float firstOffset, float elementSize) {
  const float height = static_cast<float>(firstIndex) * elementSize - firstOffset;
  // On an unchanged floor, the difference is just the change of `firstOffset` since the last call:
  // going from 10 to 40 counts as 30. A slow drag therefore never adds up to a hide.
  const bool dragged = Pointers::IsPressed() && std::abs(height - _lastScrollHeight) > ScrollFadeOffset;
  // The last index is empty before the first call and so differs from any floor, which makes the
  // first call hide the residents.
  const bool hide = dragged || firstIndex != _lastCenterLayerIndex;
  // With an offset of 20, a floor height of 100 and a ground height of 10, the ground lies 110
  // below the parent's top edge.
  const float ground = firstOffset + elementSize - GroundLineHeight;
  for (const auto& dummy : DummyInstances) dummy->OnScroll(ground, firstIndex, elementSize, hide);
  _lastScrollHeight = height;
  _lastCenterLayerIndex = firstIndex;
}
