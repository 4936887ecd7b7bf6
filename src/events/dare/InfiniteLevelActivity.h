#pragma once
#include "events/LevelSource.h"

struct InfiniteLevelData {
  int LevelIndex = 0;
  int PassRound = 0;
  int DiscCount = 0;
};

/// The levels that go on behind the last one.
class InfiniteLevelActivity : public Tracked, public LevelSource {
 public:
  // TODO: the running event
  PROPERTY static Ref<InfiniteLevelActivity> Instance() { return nullptr; }
  PROPERTY bool InDelayClosePeriod() const { return false; }
  int GetRestDelayCloseTime() const { return 0; }

  std::string LevelKind() override { return "infinity"; }
  bool GivesStar() override { return false; }
  LevelFigures GetLevelFigures() override {
    LevelFigures figures{.Level = Data.LevelIndex, .Place = Data.LevelIndex, .Round = Data.PassRound};
    if (InDelayClosePeriod()) figures.GraceLeft = GetRestDelayCloseTime();
    return figures;
  }

  InfiniteLevelData Data;
};
