#pragma once
#include "events/trip/map/HawaiiTripPopPanel.h"

/// Bubble that shows the content of a basket. The content is part of the scene file.
class HawaiiTripPopBonus : public HawaiiTripPopPanel {
 public:
  /// Shows the bubble for a moment.
  void PopCloud();
  /// Does nothing: the content is part of the scene file.
  void SetBonus() {}
  void SetNewPopData() override;
};
