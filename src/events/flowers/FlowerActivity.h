#pragma once
#include "events/StartLevelComponent.h"
#include "events/StreakActivity.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"

class FlowerActData : public IActivityMiscData {
 public:
  int CurrentFlowerLevel = 0;
  int CurrentLevelProgress = 0;  // wins since it was reached
  int PreFlowerLevel = 0;        // before the last win
  bool IsStartCost = false;      // a level has taken its first move, and its result is open
};

/// What the widget shows, and what that becomes after a win.
class FlowerActLevelStartComponentData : public StartLevelComponentData {
 public:
  std::string BuffImage;
  int BuffBoostImageIndex = 0;
  std::string ToImageType;
  int ToBuffBoostImageIndex = 0;
  int Wins = 0;        // on the way to the next picture
  int WinsNeeded = 0;  // 0 behind the last
};

class FlowerActLevelQuitData : public LevelQuitTipData {
 public:
  int CurrentStageId = 0;
};

/// Flower boxes that bloom as long as the player wins, and put special pieces on his next board.
class FlowerActivity : public StreakActivity {
 public:
  void SaveData() override;
  bool ReadData() override;

  int GetFlowerLevel() const;
  int GetFlowerProgress() const;
  /// -1 while it is not open.
  static int GetFlowerStageForAnalysis();

  // For scripts and debug tools.
  void SetFlowerLevel(int level);
  void SetFlowerProgress(int progress);
  std::string GetCurLevelInfo() const;
  std::string GetDataInfo() const;

 protected:
  Streak TheStreak() const override;
  void ForgetRecord() override;
  void OnLevelStart() override;
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) override;
  void OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) override;

 private:
  Shared<FlowerActData> _data;  // none only while it is being reset
};
