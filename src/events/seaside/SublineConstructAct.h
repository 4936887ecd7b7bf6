#pragma once
#include "events/LevelSource.h"

/// A live event with levels and lives of its own.
class SublineConstructAct : public Tracked, public LevelSource {
 public:
  // TODO: by the events' themes, and into the running event, once there are live events.
  static bool IsLifeItem(int itemId) { return itemId == 30002; }
  static void AddLifeFromCommon(int, int) {}
  bool CanUnlockOneOrMore() const { return false; }
  bool CanRetry() const { return false; }
  static int GetLifeForAnalysis() { return -1; }
  static int GetLevelForAnalysis() { return -1; }
  PROPERTY int LevelProgress() const { return 0; }

  std::string LevelKind() override { return "subline_construct"; }
  bool GivesStar() override { return false; }
  bool CanRetryLevel() override { return CanRetry(); }
  bool CostsLife() override { return true; }
  LevelFigures GetLevelFigures() override { return {.Level = LevelProgress() + 1}; }
};
