#pragma once

// TODO: the rocket league.
class LeagueManager : public Tracked {
 public:
  /// None while there is no league.
  PROPERTY static Ref<LeagueManager> Instance() { return {}; }
  void Reset(bool) {}
  bool IsInActivity() const { return false; }
  int LatestState() { return 0; }
  bool ShowPreActivitySummary(bool) { return false; }
  bool PlayStartPlot(bool) { return false; }
  bool ShowPreActivityPanel() { return false; }
  bool ShowFixLeaguePreSummaryPanel() { return false; }
};
