#pragma once
#include "events/StartLevelComponent.h"
#include "events/StreakActivity.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"

class ShruikenShootEvent;

class ShurikenActData : public IActivityMiscData {
 public:
  int CurrentLevel = 0;
  int CurrentLevelProgress = 0;  // wins since this step of the streak was reached
  int PreLevel = 0;              // the step before the last change; equal to CurrentLevel once the player has seen it
  bool IsStartCost = false;      // a puzzle level has had its first move, but has no result yet
};

class ShurikenLevelStartComponentData : public StartLevelComponentData {
 public:
  int CurrentStage = 0;
  int LastRenderStage = 0;
};

class ShurikenActLevelQuitData : public LevelQuitTipData {
 public:
  int CurrentStageId = 0;
};

/// A winning streak with a bird that collects the energy of special pieces, and throws planes when it has enough. In
/// the names here, "level" and "stage" mean the streak's step.
class ShurikenActivity : public StreakActivity {
 public:
  void InitActivityListeners() override;
  void DestroyActivityListeners() override;
  void SaveData() override;
  bool ReadData() override;

  PROPERTY bool ActOpen() const;
  int GetShurikenLevel() const;
  /// Returns the step before the last change, or the current step if the player has seen the change.
  int GetPreShurikenLevel() const;
  int GetShurikenProgress() const;
  /// Returns how often the bird has thrown planes in the current puzzle level.
  int GetShurikenTimes() const;
  /// Returns false if the config sheet has no row for the current step of the streak.
  bool TryGetCurConfig(Shared<const ActivityLevelContinuePassingInfoData>& row) const;

  // These return null or -1 if the event is not open.
  static Ref<ShurikenActivity> GetActInsWhenOpen();
  static int GetCurrentStage();
  /// Returns how often the bird has thrown planes in the current puzzle level.
  static int GetCurrentShurikenTimes();

  /// Creates the bird in a level's HUD. Returns false if there is no bird, for example because the event is not open.
  static bool TryGenConverterInLevel(Ref<Transform> parent);

  // For scripts and debug tools.
  void SetShurikenLevel(int level);
  void SetShurikenProgress(int progress);
  std::string GetCurLevelInfo() const;
  std::string GetDataInfo() const;

 protected:
  Streak TheStreak() const override;
  bool CountsLevels() const override { return ActOpen(); }
  void OnLevelStart() override;
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) override;
  void OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) override;
  bool AnimatesStepLoss() const override;

 private:
  void OnShuriken(const ShruikenShootEvent& e);

  Shared<ShurikenActData> _data;
  int _shurikenTimesInOneMatch = 0;
};
