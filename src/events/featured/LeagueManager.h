#pragma once

/// The league, in which rockets score.
class LeagueManager : public Tracked {
 public:
  // TODO: the running league, once there are live events.
  PROPERTY static Ref<LeagueManager> Instance() { return nullptr; }
  bool IsInActivity() const { return false; }
};
