#pragma once

/// What reports tell of a level, beside its name.
struct LevelFigures {
  int Level = 0;                 // its number within its source
  std::optional<int> Failures;   // since the source's last win; else the player's own
  std::optional<int> Place;      // along the source's way, from 0
  std::optional<int> Round;      // how often all levels have been played through
  std::optional<int> GraceLeft;  // seconds for which a source that should be closed stays open
};

/// Where a level came from, as the puzzle and the reports ask it. The defaults are the main line's. A live event that
/// has levels of its own derives from this beside its base and overrides what differs; nothing else names it:
///
///   class SeasideEvent : public ActivityEntityBase, public LevelSource {
///     std::string LevelKind() override { return "seaside"; }
///     bool GivesStar() override { return false; }
///     …
///
/// It is found by the id that GameLevelManager::SetLevelFromExtern was given as levelFromActivity.
class LevelSource {
 public:
  virtual ~LevelSource() = default;

  /// In the words of the reports.
  virtual std::string LevelKind();
  virtual bool GivesStar();
  /// After a lost or broken try.
  virtual bool CanRetryLevel();
  /// Whether a try that is given up after its first move costs a life, be it the player's or the source's own.
  virtual bool CostsLife();
  virtual LevelFigures GetLevelFigures();

  /// Of the level that was chosen last; for one call only. An event that is gone gives, costs and offers nothing.
  static LevelSource& Current();
  /// One is being played, or was won and waits to be paid. A server's save makes events anew in the middle of one, so
  /// an event's own record cannot tell.
  static bool HasOpenLevel();
  /// What the player is warned of before he leaves the running level.
  static bool LeavingCostsLife();
};
