#pragma once
#include "events/ActivityEntityBase.h"
#include "events/LevelSource.h"
#include "events/courtyard/DecorationRecords.h"
#include "events/seaside/SublineConstructTheme.h"
#include "services/ads/ADKinds.h"

class ActivitySublineConstructData;
class FacilityRepairInfoHolder;
class ItemBaseInfoData;
class RepairGroupInfoSheet;

class SublineConstructActData : public IActivityMiscData {
 public:
  int CurrentLevel = 0;  // levels won
  int RenderLevel = 0;   // as the main panel has shown it
  int Life = 0;
  bool IsStartLevelCost = false;  // a level has taken its first move, and its result is open
  bool HasShowSummary = false;
};

/// A live event with levels and lives of its own. Each level may bring a bonus, and the right to a decoration for the
/// home. The player takes that on the main panel, and pays nothing more for it.
class SublineConstructAct : public ActivityEntityBase, public LevelSource {
 public:
  using Groups = DecorationRecords::Groups;
  static constexpr Tessel::Advertisement::E_ADType AdType = Tessel::Advertisement::E_ADType::LifeRewardSublineConstruct;

  /// None when it is not registered, or is another kind of event.
  static Ref<SublineConstructAct> Find(const std::string& activityId);

  void Init(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  bool Enabled() const override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  bool HasFarewell() override;
  bool ProcessScreenplay(bool skip) override;
  void SaveData() override;
  bool ReadData() override;
  void ResetData() override;

  // ---- Its levels, counted from 0.
  PROPERTY int LevelProgress() const { return _data.CurrentLevel; }
  PROPERTY int RenderLevelProgress() const { return _data.RenderLevel; }
  PROPERTY int LevelTotal() const;
  PROPERTY bool IsLevelFinish() const { return LevelProgress() >= LevelTotal(); }
  PROPERTY bool SublineConstructActOpen() const { return IsInCurrentOpenPeriod(); }
  PROPERTY std::vector<Shared<const ActivitySublineConstructData>> SublineConfig() const;
  /// None outside the list.
  Shared<const ActivitySublineConstructData> GetSublineConfig(int level) const;
  Shared<const ActivitySublineConstructData> GetCurrentConfig() const { return GetSublineConfig(LevelProgress()); }
  std::string GetCurrentLevel() const;
  static std::string GetLevelName(const std::string& alias);
  std::string GetCurLevelTitle() const;
  void SetRenderProgressToHead();
  /// The main panel will play them again.
  void SetRenderLevelProgress(int level);
  void SetLevelProgress(int level);
  /// The bonus of a level's row.
  void SendReward(int level, const ActivitySublineConstructData& row);
  PROPERTY static Shared<const RepairGroupInfoSheet> RepairGroupConf();
  PROPERTY static FacilityRepairInfoHolder& RepairDataHolder();
  static Shared<const ItemBaseInfoData> GetItemBaseInfo(int itemId);
  /// What a level brings: its decoration, then the lines of its bonus.
  static std::vector<LevelReward> RewardsOf(int bonusId, const std::string& groupId);

  // ---- Its lives.
  /// What has come back by now is in it.
  PROPERTY int LifeCount();
  PROPERTY bool CanRetry() { return LifeCount() > 0; }
  PROPERTY int BuyLifePrice() const { return FailInfo->FailRecoverPrice; }
  PROPERTY int BuyLifeQuantity() const { return FailInfo->FailBuyCount; }
  /// In seconds, while there is none left.
  PROPERTY int LifeRecoverTime() const { return FailInfo->RecoverRestTime(); }
  void SetLife(int count);
  void AddLife(int count);
  void TestRecover();
  /// abovePanel is the one that asks. The lives come even if it has gone by then.
  void TakeMyGold(Ref<SceneObject> abovePanel, Callback<void()> onPaySucc, Callback<void()> onFailed);
  /// Whether a video is offered for one.
  bool GetLifeAdButtonState();
  void PlayLifeAd(Callback<void()> onFinish);
  /// For the reward of one video: counts it, starts the pause until the next one, reports it and gives the life. Once.
  Callback<void(std::string, std::string)> GetOnAdGivenFunc(Callback<void()> onFinish) const;
  void OnAdGiveLife() { AddLife(1); }
  static bool IsLifeItem(int itemId);
  static void AddLifeFromCommon(int itemId, int quantity);

  // ---- What it brings for the home.
  Groups GetActivityRepairs() const;
  /// With the levels that bring them.
  std::vector<std::pair<int, Shared<const RepairGroupInfoData>>> GetActivityRepairsWithIndex() const;
  static bool CheckHasBoughtRepairGroup(const RepairGroupInfoData& group) { return DecorationRecords::Has(group); }
  /// Without groups, of all that it brings.
  OrderedSet<std::string> GetBoughtActivityRepairStyleSet(const std::optional<Groups>& groups = {}) const;
  /// One that the player has won waits to be taken.
  bool CanUnlockOneOrMore() const { return CountWaiting() > 0; }
  /// To win or to take: what he has won is his, also when the days by the sea are over.
  bool HasMore() const { return SublineConstructActOpen() || CanUnlockOneOrMore(); }
  /// True for a group that no level brings.
  bool OnBuyDecCheckCanUnlock(const std::string& groupId) const;
  void OnBuyDecClick(const std::string& groupId);
  void OnBuyDecClickLockedFacility() { OpenGuidePanel(); }
  void OnBuyDecCancel() { OpenMainPanel(); }
  void ResetFacilityStyles() { DecorationRecords::TakeAway(GetActivityRepairs()); }
  void UnlockAllFacilityStyles() { DecorationRecords::Grant(GetActivityRepairs()); }

  // ---- The ways into it.
  PROPERTY SublineConstructTheme Theme() const { return SublineConstructTheme(ActivityId); }
  /// The next level, or what the player needs first. Once the event is over, only a word.
  void OpenSublineLevelPanel();
  /// As long as it has more for him.
  void OpenMainPanel();
  void OpenLifeBuyPanel();
  // Both lead back to the main panel.
  void OpenGuidePanel();
  void OpenPreviewPanel();
  /// For callbacks that may outlive this event: it is made anew after every cloud save.
  Callback<void()> Later(void (SublineConstructAct::*operation)()) const;
  PROPERTY std::vector<std::string> EntranceIds() const;
  PROPERTY std::string LevelEntranceId() const { return EntranceAt(0); }
  PROPERTY std::string ActEntranceId() const { return EntranceAt(1); }
  void InitEntrances();
  void RemoveEntrance();
  void OnLevelEntranceClick();
  void OnActEntranceClick();

  // ---- As the puzzle and the reports ask. -1 when none is open.
  static int GetLifeForAnalysis();
  static int GetLevelForAnalysis();
  /// For debug tools.
  std::string GetDataInfo() const;
  std::string LevelKind() override { return "subline_construct"; }
  bool GivesStar() override { return false; }
  bool CanStartLevel() override { return SublineConstructActOpen(); }
  void TurnAway(Callback<void()> goOn) override;
  bool CanRetryLevel() override { return SublineConstructActOpen() && CanRetry(); }
  /// Not after the last day: it takes its lives when a level is lost.
  bool CostsLife() override { return SublineConstructActOpen(); }
  std::string GetStartLevelExtraSkin() const override;
  std::vector<LevelReward> GetRewardsWhenLevelSucc() const override;
  LevelFigures GetLevelFigures() override { return {.Level = LevelProgress() + 1}; }

 protected:
  void LeaveRun() override;

 private:
  bool HasRows() const;
  /// May be none.
  Shared<std::vector<Shared<const ActivitySublineConstructData>>> LevelRows() const;
  template <class Take>
  void ForEachRepair(Take take) const;
  /// Once the event is over, only a word.
  void Invite(const std::string& panel, const std::string& wayBack);
  std::string EntranceAt(size_t place) const;
  void OnLateEvent(const ActivityUniqueEvent& e);
  void OnLevelSucc();
  void OnLevelFail();
  void SettleBrokenLevel();
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question);
  int CountWaiting() const;

  SublineConstructActData _data;
  bool _hasRows = true;
};
