#pragma once

/// The tokens of one live event.
class ActivityTokenBase : public Tracked {
 public:
  // TODO: their item and count, once there are live events.
  PROPERTY int CurrencyId() const { return 0; }
  void AddTokenValue(int) {}
};
