#pragma once
#include "events/ActivityEntityBase.h"
#include "events/LevelSource.h"

class HawaiiTripStageInfoSheet;

/// Hidden until the way comes into view, closed until the car arrives, open while its level is to be won.
enum class EHawaiiStageState { Hide, Closed, Open, Finished };

/// The drive over the mountains to the sea. Each won level opens the next stage, as soon as the map is entered. Its
/// lives are the car's cooling water: the first move of a level takes one, and a win gives it back.
class HawaiiTripManager : public ActivityEntityBase, public INetStateActivity, public LevelSource {
 public:
  static constexpr int MaxHealth = 3;

  /// None while the event is not in the calendar.
  PROPERTY static Ref<HawaiiTripManager> Instance() { return _instance; }

  void Init(Shared<const Protocol::ActivityData> data) override;
  void ReloadActivity(Shared<const Protocol::ActivityData> data) override;
  void Destroy() override;
  void Reset() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  /// Brings him home what stands on a map that is closed.
  void ProcessPopPanels(std::vector<Callback<bool()>>& popPanels) override;
  bool OwesThePlayer() override;
  void SaveData() override;
  /// False, and a fresh trip, when there is no record.
  bool ReadData() override;
  void ResetData() override;
  /// Anew from the first stage. Water, baskets and failures stay, unless it is hard.
  void Reset(bool hard);
  void TestAndSaveData(bool skipTest);
  void UpdateActivityState();

  std::string LevelKind() override { return "hawaii"; }
  bool GivesStar() override { return false; }
  bool CanStartLevel() override { return IsOpen(); }
  bool CanRetryLevel() override { return IsOpen() && !FailedTested(); }
  bool CostsLife() override { return true; }
  LevelLives GetLevelLives() override {
    return {.Lost = "UI_Trip_LevelLost",
            .Costs = "UI_Trip_QuitCosts",
            .Free = "UI_Trip_QuitFree",
            .Whole = "Pictures/TripPanels:TripDrop",
            .Broken = "Pictures/TripPanels:TripDropEmpty"};
  }
  LevelFigures GetLevelFigures() override {
    return {.Level = LogicStageIndex + 1, .Failures = FailedTime, .Place = LogicStageIndex};
  }

  // ---- The way.
  /// In this run or an earlier one. Who was only invited has not.
  PROPERTY static bool HasDriven();
  /// Of stories that stand with a | between, the first one is for the first drive, and the others take turns later.
  static std::string StoryOfThisDrive(const std::string& stories);
  /// Who has set out may still visit the map when he has arrived, and in the reward period.
  static bool CanLookAround();
  /// The map wakes: it restores what was reached, and plays what was won since.
  void InitSceneData();
  EHawaiiStageState GetStageState(int stageIndex) const;
  void SetStageState(int stageIndex, EHawaiiStageState state);
  /// -1 for none.
  int GetNowOpenStageIndex() const;
  /// Empty when there is none, as at the end.
  std::string GetCurrentStageLevel() const;
  /// 0 to 1, when the last level is reached.
  float GetStageProcessPercent() const;
  PROPERTY std::string LevelTitle() const;
  PROPERTY bool Finished() const;
  /// As it was saved last.
  PROPERTY bool FinishedOutScene() const;

  // ---- The baskets. Each opens once.
  PROPERTY int BonusNum() const;
  std::string GetHawaiiStageBonusId(int stageIndex) const;
  /// -1 for none.
  int GetStageBonusNodeId(int stageIndex) const;
  /// Also true of one that does not exist.
  bool CheckBonusNodeRewarded(int bonusNodeId) const;
  void MarkBonusGot(int bonusNodeId);
  /// As many as that are not open yet, counted from the front.
  bool GetIndexBonusActiveStatus(int index) const;
  void GetBonus(int stageIndex, const std::string& skinName, Callback<void()> onComplete);
  void OpenBonusPanel(int stageIndex, const std::string& skinName, Callback<void()> onComplete);

  // ---- The water. Those that end in "!" let the rule of failure act first.
  /// Bought water, whose source is "Buy_Health", comes without a notice: its panel gives that.
  void AddHealth(int quantity, const std::string& source);
  void NotifyHealthChange();
  /// As of the last notice; the next one has the present figure.
  int GetPreHealth();
  void CheckRecover();
  void TestFailed();
  PROPERTY bool Failed() const;
  PROPERTY bool FailedTested();  // !
  PROPERTY int HealthRecoverTimeLight() const;
  PROPERTY int HealthRecoverTime();  // !
  int GetSecondsToNextLife() const;
  int GetHealthPrice() const;
  int GetPayHealthCount() const;

  /// The event's own text; empty without an event.
  PROPERTY static std::string SavedData();
  PROPERTY static Shared<const HawaiiTripStageInfoSheet> Conf();
  PROPERTY FailInfoConfig* FailCondition() const { return FailInfo.get(); }

  std::vector<EHawaiiStageState> StagesState;
  int FailedTime = 0;  // since the last win
  int PreHealth = 0;
  int Health = 0;
  std::vector<int> BonusStatus;
  int SavedStageIndex = 0;
  int LogicStageIndex = 0;  // the last one that the map has opened; -1 before the first visit
  int ShouldOpenStage = 0;  // by the next visit; 0 for none

 protected:
  void LeaveRun() override;

 private:
  static constexpr int LessonOfSettingOut = 51;
  static int StageNum();
  /// Stages that he has reached without opening their baskets.
  std::vector<int> UnopenedStages() const;
  void BringBaskets();
  int BonusOf(int stageIndex) const;
  void Pay(int stageIndex) const;
  void OnLevelSucc(const ActEventDataBase* extraData);

  static inline Ref<HawaiiTripManager> _instance;
};
