#pragma once

struct InfiniteLevelData {
  int LevelIndex = 0;
  int PassRound = 0;
  int DiscCount = 0;
};

/// The levels that go on behind the last one.
class InfiniteLevelActivity : public Tracked {
 public:
  // TODO: the running event
  PROPERTY static Ref<InfiniteLevelActivity> Instance() { return nullptr; }
  PROPERTY bool InDelayClosePeriod() const { return false; }
  int GetRestDelayCloseTime() const { return 0; }

  InfiniteLevelData Data;
};
