#pragma once
#include "events/ActivityEntityBase.h"
#include "events/StartLevelComponent.h"
#include "events/scenes/PlotHandler.h"

class EventScreenPlayPauseEnter;
class FacilityBase;

/// Data for the widget on the panels before and after a level. The To… fields are the state after a win.
class LanternActLevelStartComponentData : public StartLevelComponentData {
 public:
  int Progress = 0;
  int ProgressTotal = 0;
  bool IsStageUp = false;  // the win has completed a stage and lit its lantern
  int ToProgress = 0;
  int ToProgressTotal = 0;
};

/// Paper lanterns along the lane. Each completed stage lights one lantern and grants a gift. The gift is granted right
/// after the win, and the panel after the level shows the progress since the level started.
class LanternActivity : public ActivityEntityBase, public IPlotHandler {
 public:
  /// The stage and its progress at the start of the level.
  struct PreStateMsg {
    int StageIndex = 0;
    int LastProgress = 0;
    int LastProgressTotal = 0;
    int LastRewardedStage = -1;  // the last stage whose gift the win has granted; -1 for none
  };

  void Init(Shared<const Protocol::ActivityData> data) override;
  void StageChangeCallback() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  /// Lights the lanterns. Always returns false, because it starts no screenplay.
  bool ProcessScreenplay(bool skip) override;
  /// Plays a scene after a lost level. Always returns false.
  bool ProcessCancelableScreenplay(bool skip) override;
  void SaveData() override;
  bool ReadData() override { return true; }
  void ResetData() override;
  Ref<PlotHandler> GetPlotHandler() const override { return _plotHandler.get(); }

  /// Lights the lanterns of all rewarded stages in the home. If `withNewest` is false, a new lantern stays dark until
  /// its screenplay lights it.
  void LightLanterns(bool withNewest);

  std::optional<bool> IsLastLevelFailed;

 private:
  void OnScreenPlayPause(const EventScreenPlayPauseEnter& event);
  static void Swell(Ref<FacilityBase> lantern);
  /// Creates the handler that changes the home scene while the event is open.
  void BuildPlotHandler();
  /// If all stages are rewarded, returns the last id plus one, which doesn't exist.
  int NextStageId() const;
  /// Returns the stage that the player is working on, or the last stage if all are rewarded. Null if there are no
  /// stages.
  Ref<ActivityStageBase> StageInWork() const;
  void StoreProgressBeforeLevel();
  /// Grants the rewards of all completed stages that the player hasn't received yet. Called after a won level.
  void OnLevelSucc();
  /// `preState`: the state before the level that the player has just won, or null before a level.
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question,
                                   Link<const PreStateMsg> preState);

  std::optional<PreStateMsg> _startLevelPreStateMsg;
  std::unique_ptr<PlotHandler> _plotHandler;
  bool _isNewestUnseen = false;  // the newest lantern stays dark until its screenplay lights it
};
