#pragma once
#include "events/LevelSource.h"

/// The player's way along the road trip.
class HawaiiTripManager : public Tracked, public LevelSource {
 public:
  // TODO: the running trip
  PROPERTY static Ref<HawaiiTripManager> Instance() { return nullptr; }
  PROPERTY int FailedTime() const { return 0; }
  bool FailedTested() { return false; }
  PROPERTY int LogicStageIndex() const { return 0; }
  std::string GetCurrentStageLevel() const { return ""; }

  std::string LevelKind() override { return "hawaii"; }
  bool GivesStar() override { return false; }
  bool CanRetryLevel() override { return !FailedTested(); }
  bool CostsLife() override { return true; }
  LevelFigures GetLevelFigures() override {
    return {.Level = LogicStageIndex() + 1, .Failures = FailedTime(), .Place = LogicStageIndex()};
  }
};
