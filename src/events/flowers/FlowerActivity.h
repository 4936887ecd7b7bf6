#pragma once
#include "events/StartLevelComponent.h"
#include "events/StreakActivity.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"

class FlowerActData : public IActivityMiscData {
 public:
  int CurrentFlowerLevel = 0;
  int CurrentLevelProgress = 0;  // wins since this step of the streak was reached
  int PreFlowerLevel = 0;        // the step before the last win; equal to CurrentFlowerLevel after a loss
  bool IsStartCost = false;      // a puzzle level has had its first move, but has no result yet
};

/// Data for the widget on the panels before and after a level. The To… fields are the state after a win.
class FlowerActLevelStartComponentData : public StartLevelComponentData {
 public:
  std::string BuffImage;
  int BuffBoostImageIndex = 0;
  std::string ToImageType;
  int ToBuffBoostImageIndex = 0;
  int Wins = 0;        // wins that count towards the next step
  int WinsNeeded = 0;  // wins that the next step takes; 0 if this is the last step
};

class FlowerActLevelQuitData : public LevelQuitTipData {
 public:
  int CurrentStageId = 0;
};

/// A winning streak with flower boxes. The longer the streak, the more they bloom, and the more special pieces they put
/// on the board of the next level. In the names here, "level" and "stage" mean the streak's step.
class FlowerActivity : public StreakActivity {
 public:
  void SaveData() override;
  bool ReadData() override;

  int GetFlowerLevel() const;
  int GetFlowerProgress() const;
  /// Returns the current step, or -1 if the event is not open.
  static int GetFlowerStageForAnalysis();

  // For scripts and debug tools.
  void SetFlowerLevel(int level);
  void SetFlowerProgress(int progress);
  std::string GetCurLevelInfo() const;
  std::string GetDataInfo() const;

 protected:
  Streak TheStreak() const override;
  /// Puts the special pieces of the current step on the board.
  void OnLevelStart() override;
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) override;
  void OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) override;

 private:
  Shared<FlowerActData> _data;
};
