#pragma once
#include "events/ActivityEntityBase.h"
#include "events/LevelSource.h"

class RandomLevelInfoData;

class InfiniteLevelData : public IActivityMiscData {
 public:
  int DiscCount = 0;   // earned, and not yet spent on stages
  int LevelIndex = 0;  // the next one of this round
  std::vector<std::string> LevelSortingCombination;
  int PassRound = 0;
};

/// The levels that go on behind the last one: old ones, drawn by difficulty from the rows of RandomLevelInfo. Each win
/// earns a disc, and discs are spent on stages. When all of those are paid, a new round begins. A lost level is offered
/// again.
class InfiniteLevelActivity : public ActivityEntityBase, public LevelSource {
 public:
  static constexpr int RoundClear = 996;
  static constexpr int NeedClose = 997;
  static constexpr int FinState = 3;

  PROPERTY static Ref<InfiniteLevelActivity> Instance();

  void Init(Shared<const Protocol::ActivityData> data) override;
  void ReloadActivity(Shared<const Protocol::ActivityData> data) override;
  virtual void InitializeActivity() { ReadData(); }
  void Destroy() override;
  void Reset() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  /// Home from one of its levels, he finds its panel open.
  void ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) override;
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;

  std::string LevelKind() override { return "infinity"; }
  bool GivesStar() override { return false; }
  LevelFigures GetLevelFigures() override;

  // ---- For scripts. Those that end in "!" may change the round, so they are no question for every second.
  /// Whether there is anything to show. !
  bool CanShowInStatusBar();
  std::string GetLevelTitle() const;
  /// Empty when there is none. !
  std::string GetLevel();
  /// From 1 to 5; 0 when nobody has told. !
  int GetCurrentLevelHardness();
  bool IsLevelInvalid(const std::string& levelName) const;
  std::vector<Shared<const RandomLevelInfoData>> LevelConfs() const;
  /// The last stage that was paid, or 0.
  int GetPreSettleStatus() const;
  int GetStageReward(int stageId) const;
  int GetStageTargetQuantity(int stageId) const;
  /// A stage that waits to be paid, or -1. RoundClear: all are, and the next round has begun. NeedClose: it is over. !
  int CheckSettle();
  /// Pays one stage and shows its prize. Gives the stage, or -1 when there was none.
  int SettleOne(Callback<void()> onComplete);
  /// Without a bonus of that id nothing happens.
  void OpenBonusPanel(const std::string& rewardPackageId, const std::string& skin, Callback<void()> onComplete);

  InfiniteLevelData Data;

 protected:
  /// Pays what he has earned and not taken.
  void LeaveRun() override;

 private:
  int PayStage();
  void RegisterEntrance() const;
  void StartRound();
  std::vector<std::string> NewLevelSortingCombination() const;

  bool _hasPlayed = false;  // since he was last at home
};
