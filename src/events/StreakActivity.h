#pragma once
#include "events/ActivityEntityBase.h"

class ActEventDataLevelQuitTip;
class ActEventDataPrepareStartLevelComponent;
class ActivityLevelContinuePassingInfoData;

/// Base of events that grow step by step while the player wins on the main line, and shrink when he loses. The sheet
/// has a row for each step; a step without one brings nothing and loses nothing.
class StreakActivity : public ActivityEntityBase {
 public:
  /// What a lost level does, as the sheet names it.
  enum class FailOption { None, Downgrade, Clear };

  void Init(Shared<const Protocol::ActivityData> data) override;
  void Reset() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  bool ProcessScreenplay(bool skip) override;
  void ResetData() override;

  /// Its rows.
  PROPERTY std::vector<Shared<const ActivityLevelContinuePassingInfoData>> LevelContinuePassingConfig() const;
  Shared<const ActivityLevelContinuePassingInfoData> GetConfig(int stageId) const;
  Shared<const ActivityLevelContinuePassingInfoData> GetCurConfig() const;
  Shared<const ActivityLevelContinuePassingInfoData> PeekConfig(int offset) const;

 protected:
  void LeaveRun() override;
  /// Of the event's own record.
  struct Streak {
    int& Step;
    int& Wins;         // since it was reached
    int& PreStep;      // before the last win
    bool& IsUnderWay;  // a level has taken its first move, and its result is open
  };
  virtual Streak TheStreak() const = 0;
  /// The next question for it finds a new one.
  virtual void ForgetRecord() = 0;

  /// An empty one, and a log line, when the sheet has none.
  ActivityLevelContinuePassingInfoData RowOf(int step) const;
  /// Whether levels count now.
  virtual bool TakesPart() const { return IsOpened(); }
  virtual void OnLevelStart() = 0;
  /// Before and after a level it may show a widget.
  virtual void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) = 0;
  /// Only when something would be lost.
  virtual void OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) = 0;
  /// Whether the next panel shows it coming down after a loss.
  virtual bool ShowsFall() const { return false; }

 private:
  void OnLevelStartCost();
  void OnLevelSucc();
  void OnLevelFail();
  /// Before a level's first move nothing is lost.
  bool LosesByLeaving() const;
  void SettleBrokenLevel();

  mutable bool _toldOfMissingRow = false;
};
