#pragma once
#include "events/ActivityBase.h"

/// A few days on which parcels are offered. What lies in them stands in the event's own data.
class GiftActivity : public ActivityBase, public INetStateActivity {
 public:
  /// The next run offers other parcels.
  void Reset() override;
};
