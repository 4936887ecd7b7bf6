#include "events/tokens/ActTokenContainer.h"

#include "engine/draw/pictures/Sprite.h"

// TODO: the carrier's turns
Ref<ActivityTokenBase> ActTokenContainer::CurrentTokenCarrier() const { return _currentTokenCarrier; }
void ActTokenContainer::SetCurrentTokenCarrier(Ref<ActivityTokenBase> value) { _currentTokenCarrier = value; }
bool ActTokenContainer::HasTokenCarrier() const { return static_cast<bool>(_currentTokenCarrier); }
int ActTokenContainer::GetTokenValue() const { return 0; }
Asset<Sprite> ActTokenContainer::GetTokenIcon() const { return nullptr; }
void ActTokenContainer::TokenButtonClick() {}
void ActTokenContainer::Refresh() {}
void ActTokenContainer::TestCondition() {}
void ActTokenContainer::TryUpdateTokenValue(const ActivityTokenBase&) {}
