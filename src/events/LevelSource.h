#pragma once

/// What reports tell of a level, beside its name.
struct LevelFigures {
  int Level = 0;                 // its number within its source
  std::optional<int> Failures;   // since the source's last win; else the player's own
  std::optional<int> Place;      // along the source's way, from 0
  std::optional<int> Round;      // how often all levels have been played through
  std::optional<int> GraceLeft;  // seconds for which a source that should be closed stays open
};

/// What the panels around a level say and show of the lives that it can cost. Words are text ids.
struct LevelLives {
  std::string Lost = "UI_Level_LifeLost";    // before another try
  std::string Costs = "UI_Level_QuitCosts";  // who leaves now loses one,
  std::string Free = "UI_Level_QuitFree";    // or none
  std::string Whole = "LifeLarge";
  std::string Broken = "Pictures/Level:BrokenHeart";
};

/// Something that a won level has brought: a picture by its whole path, and how many there are of it.
struct LevelReward {
  std::string Icon;
  std::string Count = "x1";
};

/// Where a level came from, as the puzzle, its panels and the reports ask. The defaults are the main line's. An event
/// that has levels of its own derives from this beside its base and overrides what differs; nothing else names it:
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

  /// Whether one of its levels may still begin: "StartLevel" may stand open past the event's end.
  virtual bool CanStartLevel();
  /// Tells the player that none does any more, if he does not see it himself. Then he goes on: a scene that changes
  /// would take the words away.
  virtual void TurnAway(Callback<void()> goOn);
  virtual LevelLives GetLevelLives();
  /// A template that "StartLevel" wears on its frame, behind all else. Empty for none.
  virtual std::string GetStartLevelExtraSkin() const;
  /// What the last win has brought beside the gold; it stands in the star's place on "SuccessPanel".
  virtual std::vector<LevelReward> GetRewardsWhenLevelSucc() const;

  /// The main line's for an empty id. An event that is gone gives, costs and offers nothing.
  static Ref<LevelSource> Of(const std::string& activityId);
  /// Of the level that was chosen last; for one call only.
  static LevelSource& Current();
  /// What the player is warned of before he leaves the running level.
  static bool LeavingCostsLife();
};

/// Of an event that is gone. It stands here for scripts to know it, too.
class GoneLevelSource : public Tracked, public LevelSource {
 public:
  bool GivesStar() override { return false; }
  bool CanStartLevel() override { return false; }
  bool CanRetryLevel() override { return false; }
  bool CostsLife() override { return false; }
};
