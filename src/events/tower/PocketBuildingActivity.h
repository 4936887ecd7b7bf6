#pragma once
#include "events/ActivityEntityBase.h"
#include "events/scenes/PlotHandler.h"
#include "events/tower/PocketBuildingData.h"
#include "framework/scenes/SceneSwitchMessenger.h"
#include "puzzle/play/panels/LevelPanelQueue.h"

class PocketDummyInfoSheet;
class PocketGroupInfoSheet;
class PocketKeyValueInfoSheet;
class PocketLayerInfoSheet;
class PocketSceneElementsInfoSheet;
class PocketStInfoSheet;
class RepairGroupInfoData;
class RepairGroupInfoSheet;

/// By the levels of the main line that were lost since the last win: the fewer, the more bricks the next one brings.
enum class ECloverLevel { CloverLevelGold, CloverLevelSilver, CloverLevelBronze, CloverLevelNormal };

class PocketBuildingLevelStartTipData : public LevelPanelData {
 public:
  ECloverLevel CurrentCloverLevel = {};
  int CanAddScore = 0;
};

class PocketBuildingPreSuccData : public LevelPanelData {
 public:
  int PreStepScore = 0;
  int CurStepScore = 0;
  ECloverLevel CurrentCloverLevel = {};
  int AddScore = 0;
};

/// For a choice of looks that the tower leads to.
class PocketDecChooseSceneSwitchMsgData : public SceneSwitchMsgDataBase {
 public:
  std::string BuyGroupId;
};

/// A wind tower that grows with every won level. The factory makes none, so players never meet it.
class PocketBuildingActivity : public ActivityEntityBase, public IPlotHandler {
 public:
  static constexpr const char* SLogTag = "[activity][PocketBuildingScene]";

  PROPERTY static Ref<PocketBuildingActivity> ActIns();
  PROPERTY bool PocketBuildingOpen() const;
  /// The shared empty one while there is none.
  PROPERTY Shared<PocketBuildingData> Data() const;
  using ActivityEntityBase::SetData;
  void SetData(Shared<PocketBuildingData> data);

  void Init(Shared<const Protocol::ActivityData> data) override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  void SaveData() override;
  bool ReadData() override;
  /// Not supported: throws.
  void ResetData() override;
  void BuildPlotHandler();
  Ref<PlotHandler> GetPlotHandler() const override;

  static ECloverLevel GetCloverLevel(int loseTimes);
  ECloverLevel GetCurrentCloverLevel() const;
  /// What a win brings after so many losses.
  static int LevelSuccAddScore(int loseTimes);

  // ---- Its sheets.
  static Shared<const PocketLayerInfoSheet> GetLayerConf();
  static Shared<const PocketGroupInfoSheet> GetGroupConf();
  static Shared<const PocketKeyValueInfoSheet> GetKeyValueConf();
  static Shared<const PocketSceneElementsInfoSheet> GetSceneElementsConf();
  static Shared<const PocketDummyInfoSheet> GetDummyConf();
  static Shared<const PocketStInfoSheet> GetStConf();
  static Shared<const RepairGroupInfoSheet> RepairGroupConf();
  static Shared<const RepairGroupInfoData> GetRepairGroupInfo(const std::string& groupId);

  // ---- What has been seen of the tower. Each saves.
  void RecordSceneLastFloor(int currentFloor);
  void RecordSceneEnter();
  void RecordSceneUnlock();
  void RecordSceneUnlockWholeFloor();
  void DEBUGSetSceneStepScore(int score);
  void DEBUGSetStepScore(int score);
  /// The lowest floor that has grown further than the tower has shown, or -1.
  int GetCanSceneUnlockAnyFloor() const;
  bool GetCanSceneUnlockAny() const;

 private:
  void RegisterEntrance() const;
  void OnLevelSucc();
  void OnLevelFail();
  void OnLevelStart();
  void OnAfterStartSpot();
  template <class T>
  void Record(T PocketBuildingData::* member, T value);

  Shared<PocketBuildingData> _data;
  std::unique_ptr<PlotHandler> _plotHandler;
};

/// Its record, also for who may have no event.
class PocketBuildingActivityEx {
 public:
  static int GetSceneLastFloor(Ref<PocketBuildingActivity> activity);
  static int GetSceneStepScore(Ref<PocketBuildingActivity> activity);
  static int GetStepScore(Ref<PocketBuildingActivity> activity);
  static bool CanShowFacility(Ref<PocketBuildingActivity> activity);
  static bool GetHasEnterSceneBefore(Ref<PocketBuildingActivity> activity);
  static bool GetHasSceneLayerOnceUnlock(Ref<PocketBuildingActivity> activity);
  static bool GetHasSceneLayerOnceUnlockWholeFloor(Ref<PocketBuildingActivity> activity);
  static std::string GetDataInfo(Ref<PocketBuildingActivity> activity);
};
