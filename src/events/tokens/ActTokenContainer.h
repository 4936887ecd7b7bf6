#pragma once
#include "events/tokens/ActivityTokenBase.h"
#include "framework/SimpleSingleton.h"

/// The one place of the home's bars that shows the tokens of a live event.
class ActTokenContainer : public SimpleSingleton<ActTokenContainer> {
 public:
  PROPERTY Ref<ActivityTokenBase> CurrentTokenCarrier() const;
  /// One that may not be shown yet waits until the present one may no longer.
  void SetCurrentTokenCarrier(Ref<ActivityTokenBase> value);
  bool HasTokenCarrier() const;
  int GetTokenValue() const;
  Asset<Sprite> GetTokenIcon() const;
  void TokenButtonClick();
  void Refresh();
  /// Once a second: the carriers' conditions may have changed, and a carrier may have gone with its event.
  void TestCondition();
  void TryUpdateTokenValue(const ActivityTokenBase& actToken);

  Callback<void()> OnTokenChanged;
  Callback<void()> OnTokenValueChanged;

 private:
  Ref<ActivityTokenBase> _nextTokenCarrier;
  Ref<ActivityTokenBase> _currentTokenCarrier;
  int _shownId = 0;  // of the carrier that the bars were last told of; it may be gone
};
