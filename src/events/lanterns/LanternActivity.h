#pragma once
#include "events/ActivityEntityBase.h"
#include "events/StartLevelComponent.h"
#include "events/scenes/PlotHandler.h"

class EventScreenPlayPauseEnter;
class FacilityBase;

/// What the widget shows, and what that becomes after a win.
class LanternActLevelStartComponentData : public StartLevelComponentData {
 public:
  int Progress = 0;
  int ProgressTotal = 0;
  bool IsStageUp = false;  // the win has lit a lantern
  int ToProgress = 0;
  int ToProgressTotal = 0;
};

/// Paper lanterns along the lane: each stage lights one, with a gift in it. A won level pays its stage at once, and the
/// panel after it shows how far the bar has come since the level's start.
class LanternActivity : public ActivityEntityBase, public IPlotHandler {
 public:
  /// The lantern that the player worked on when the level started.
  struct PreStateMsg {
    int StageIndex = 0;
    int LastProgress = 0;
    int LastProgressTotal = 0;
    int LastRewardedStage = -1;  // by the win
  };

  void Init(Shared<const Protocol::ActivityData> data) override;
  void StageChangeCallback() override;
  void OnActUniEvent(const ActivityUniqueEvent& e) override;
  bool ProcessScreenplay(bool skip) override;
  bool ProcessCancelableScreenplay(bool skip) override;
  void SaveData() override;
  bool ReadData() override { return true; }
  void ResetData() override;
  Ref<PlotHandler> GetPlotHandler() const override { return _plotHandler.get(); }

  /// Those in the lane that were won shine; the newest may still have its scene before it.
  void ShowLane(bool withNewest);

  std::optional<bool> IsLastLevelFailed;

 private:
  void OnScreenPlayPause(const EventScreenPlayPauseEnter& event);
  static void Swell(Ref<FacilityBase> lantern);
  void BuildPlotHandler();
  int NextStageId() const;
  /// After the last stage that one stays; none without stages.
  Ref<ActivityStageBase> StageInWork() const;
  void HoldPreState();
  void OnLevelSucc();
  void OnPrepareForPanelStartLevel(const ActEventDataPrepareStartLevelComponent& question,
                                   Link<const PreStateMsg> preState);

  std::optional<PreStateMsg> _startLevelPreStateMsg;
  std::unique_ptr<PlotHandler> _plotHandler;
  bool _isNewestUnseen = false;  // its scene lights it before the player's eyes
};
