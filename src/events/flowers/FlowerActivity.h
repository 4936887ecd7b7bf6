#pragma once
#include "events/ActivityEntityBase.h"
#include "events/StartLevelComponent.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"

class ActivityLevelContinuePassingInfoData;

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
};

class FlowerActLevelQuitData : public LevelQuitTipData {
 public:
  int CurrentStageId = 0;
};

/// Flower boxes that bloom as long as the player wins, and put special pieces on his next board. The sheet has a row
/// for each step; a step without one brings nothing and loses nothing.
class FlowerActivity : public ActivityEntityBase {
 public:
  /// What a lost level does, as the sheet names it.
  enum class FailOption { None, Downgrade, Clear };

  void Init(Shared<const Protocol::ActivityData> data) override;
  void Reset() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  bool ProcessScreenplay(bool skip) override;
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;

  Shared<const ActivityLevelContinuePassingInfoData> GetConfig(int stageId) const;
  Shared<const ActivityLevelContinuePassingInfoData> GetCurConfig() const;
  Shared<const ActivityLevelContinuePassingInfoData> PeekConfig(int offset) const;
  int GetFlowerLevel() const;
  int GetFlowerProgress() const;
  /// -1 while it is not open.
  static int GetFlowerStageForAnalysis();

  // For scripts and debug tools.
  void SetFlowerLevel(int level);
  void SetFlowerProgress(int progress);
  std::string GetCurLevelInfo() const;
  std::string GetDataInfo() const;

 private:
  /// An empty one, and a log line, when the sheet has none.
  ActivityLevelContinuePassingInfoData RowOf(int flowerLevel) const;
  void OnLevelStartCost();
  void OnLevelSucc();
  void OnLevelFail();
  void SettleBrokenLevel();
  void OnPrepareForPanelStartLevel(ActEventDataBase* extraData);
  void OnPrepareForLevelQuitTip(ActEventDataBase* extraData);

  Shared<FlowerActData> _data;  // none only while it is being reset
  mutable bool _toldOfMissingRow = false;
};
