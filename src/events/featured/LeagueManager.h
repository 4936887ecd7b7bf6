#pragma once

// TODO: the rocket league.
class LeagueManager : public Tracked {
 public:
  /// None while there is no league.
  PROPERTY static Ref<LeagueManager> Instance() { return {}; }
  bool ShowPreActivityPanel() { return false; }
  bool ShowFixLeaguePreSummaryPanel() { return false; }
};
