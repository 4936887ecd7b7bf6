#pragma once

/// The player's way along the road trip.
class HawaiiTripManager : public Tracked {
 public:
  // TODO: the running trip
  PROPERTY static Ref<HawaiiTripManager> Instance() { return nullptr; }
  PROPERTY int FailedTime() const { return 0; }
  bool FailedTested() { return false; }
  PROPERTY int LogicStageIndex() const { return 0; }
  std::string GetCurrentStageLevel() const { return ""; }
};
