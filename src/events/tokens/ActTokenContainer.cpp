#include "events/tokens/ActTokenContainer.h"

#include "engine/draw/pictures/Sprite.h"

namespace {

int IdOf(const Ref<ActivityTokenBase>& token) { return token ? token->Id() : 0; }

bool MayShow(const Ref<ActivityTokenBase>& token) { return token && token->Condition && token->Condition(); }

}  // namespace

Ref<ActivityTokenBase> ActTokenContainer::CurrentTokenCarrier() const { return _currentTokenCarrier; }

void ActTokenContainer::SetCurrentTokenCarrier(Ref<ActivityTokenBase> value) {
  _nextTokenCarrier = value;
  if (!value || MayShow(value)) _currentTokenCarrier = value;
  Refresh();
}

void ActTokenContainer::TestCondition() {
  if (!MayShow(_currentTokenCarrier)) {
    const bool needsNone = _currentTokenCarrier && !_currentTokenCarrier->Condition && !_nextTokenCarrier;
    if (!needsNone) _currentTokenCarrier = MayShow(_nextTokenCarrier) ? _nextTokenCarrier : nullptr;
  }
  if (IdOf(_currentTokenCarrier) != _shownId) Refresh();
}

void ActTokenContainer::Refresh() {
  _shownId = IdOf(_currentTokenCarrier);
  if (OnTokenChanged) OnTokenChanged();
}

bool ActTokenContainer::HasTokenCarrier() const { return static_cast<bool>(_currentTokenCarrier); }
int ActTokenContainer::GetTokenValue() const {
  return _currentTokenCarrier ? _currentTokenCarrier->GetTokenValue() : 0;
}

Asset<Sprite> ActTokenContainer::GetTokenIcon() const {
  return _currentTokenCarrier ? _currentTokenCarrier->GetTokenIcon() : nullptr;
}

void ActTokenContainer::TokenButtonClick() {
  if (_currentTokenCarrier && _currentTokenCarrier->OnTokenIconButtonClick)
    _currentTokenCarrier->OnTokenIconButtonClick();
}

void ActTokenContainer::TryUpdateTokenValue(const ActivityTokenBase& actToken) {
  if (_currentTokenCarrier.Get() == &actToken && OnTokenValueChanged) OnTokenValueChanged();
}
