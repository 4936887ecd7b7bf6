#pragma once
#include "events/ActivityBase.h"

/// A live event that sells packs for a few days. The packs are in ActivityGiftData.
class GiftActivity : public ActivityBase, public INetStateActivity {
 public:
  /// Resets the event and deletes the chosen packs, so that the next run offers others.
  void Reset() override;
};
