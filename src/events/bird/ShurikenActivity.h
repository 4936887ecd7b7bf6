#pragma once
#include "events/StartLevelComponent.h"
#include "events/StreakActivity.h"
#include "puzzle/play/panels/LevelQuitTipHost.h"

class ShruikenShootEvent;

class ShurikenActData : public IActivityMiscData {
 public:
  int CurrentLevel = 0;
  int CurrentLevelProgress = 0;  // wins since it was reached
  int PreLevel = 0;              // as it was shown last, or before it changed
  bool IsStartCost = false;      // a level has taken its first move, and its result is open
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

/// The winning streak of a bird that gathers the energy of special pieces, and throws planes when it has enough.
class ShurikenActivity : public StreakActivity {
 public:
  void InitActivityListeners() override;
  void DestroyActivityListeners() override;
  void SaveData() override;
  bool ReadData() override;

  PROPERTY bool ActOpen() const;
  int GetShurikenLevel() const;
  int GetPreShurikenLevel() const;
  int GetShurikenProgress() const;
  /// How often the bird has thrown in the present level.
  int GetShurikenTimes() const;
  /// False for a step without a row.
  bool TryGetCurConfig(Shared<const ActivityLevelContinuePassingInfoData>& row) const;

  // None, or -1, while it is not open.
  static Ref<ShurikenActivity> GetActInsWhenOpen();
  static int GetCurrentStage();
  static int GetCurrentShurikenTimes();

  /// Puts the bird into the bars of a level. False when it does not come.
  static bool TryGenConverterInLevel(Ref<Transform> parent);

  // For scripts and debug tools.
  void SetShurikenLevel(int level);
  void SetShurikenProgress(int progress);
  std::string GetCurLevelInfo() const;
  std::string GetDataInfo() const;

 protected:
  Streak TheStreak() const override;
  void ForgetRecord() override;
  bool TakesPart() const override { return ActOpen(); }
  void OnLevelStart() override;
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question) override;
  void OnPrepareForLevelQuitTip(const ActEventDataLevelQuitTip& question) override;
  bool ShowsFall() const override;

 private:
  void OnShuriken(const ShruikenShootEvent& e);

  Shared<ShurikenActData> _data;  // none only while it is being reset
  int _shurikenTimesInOneMatch = 0;
};
