#pragma once
#include "events/tokens/ActivityTokenBase.h"
#include "framework/SimpleSingleton.h"

/// The token counter in the home scene. It can only show the tokens of one live event.
class ActTokenContainer : public SimpleSingleton<ActTokenContainer> {
 public:
  PROPERTY Ref<ActivityTokenBase> CurrentTokenCarrier() const;
  /// Sets the tokens that the counter shows. The previous tokens stay visible while their Condition is met and
  /// the Condition of the new tokens isn't.
  void SetCurrentTokenCarrier(Ref<ActivityTokenBase> value);
  bool HasTokenCarrier() const;
  int GetTokenValue() const;
  Asset<Sprite> GetTokenIcon() const;
  void TokenButtonClick();
  void Refresh();
  /// Updates the counter if a condition has changed, or if an event was destroyed. Called once a second.
  void TestCondition();
  /// Updates the counter in the home scene if it shows these tokens.
  void TryUpdateTokenValue(const ActivityTokenBase& actToken);

  Callback<void()> OnTokenChanged;
  Callback<void()> OnTokenValueChanged;

 private:
  Ref<ActivityTokenBase> _nextTokenCarrier;
  Ref<ActivityTokenBase> _currentTokenCarrier;
  int _shownId = 0;  // Id() of the tokens that the counter shows; they may no longer exist
};
