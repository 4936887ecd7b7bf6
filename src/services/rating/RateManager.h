#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelRateTrigger.h"
#include "services/rating/QuestRateTrigger.h"

/// Asks the player for a rating after many levels. First a scene is played in which a character asks whether the player
/// likes the home. Then the scripts open the rating panel, and call FinishRateSetUserCold() at the end.
class RateManager : public SimpleSingleton<RateManager> {
 public:
  enum class TapButtonType { Enjoy, NotEnough, Later };

  void Init() override;
  void Destroy() override;

  /// Returns true if enough time has passed since the player was last asked for a rating.
  PROPERTY bool IsCanPlayerRate() const;
  PROPERTY bool IsCanRate() const;
  /// Returns true if a request for a rating has started and isn't finished yet.
  PROPERTY bool IsTriggerRateScreenPlaySuccess() const { return !_curPlayRateScreenplayName.empty(); }
  /// True if a rating is rewarded. Doesn't check whether this player has already received the reward.
  PROPERTY bool IsHasRateReward() const;
  PROPERTY const std::vector<std::string>& SheetRateScreenPlayList();

  void OnLevelTriggerEvent(const LevelTriggerRateEvent& e);
  void OnQuestTriggerEvent(const QuestTriggerRateEvent& e);
  void PlayRateQuest();
  /// Returns a scene in which a character asks for a rating; if possible, one that wasn't played yet. Returns an empty
  /// text if there is none.
  /// Returns the name of the scene to play next, and marks this scene as played.
  std::string SelectCanPlayRateScreenPlay();
  bool CheckNeedQuestHasFinish(const std::string& needQuestId) const;
  /// Ends the request for a rating. `key` is the name of the setting that contains the minimum time until the next
  /// request. If `key` is empty, that time isn't changed.
  void FinishRateSetUserCold(const std::string& key, bool isPlayFinishAction);
  void PlayFinishRateAction();
  /// Cancels the request for a rating. Used if the scripts will not call FinishRateSetUserCold(), for example because
  /// the scene could not start.
  void CancelRateRequest();
  void SensorRate(TapButtonType btnType, bool hasReward, bool receiveReward);
  void InitDebugTool();

  /// The scene of the current request, or empty. Its name ends with the name of the character that asks for the rating.
  std::string _curPlayRateScreenplayName;

 private:
  void InitRateTrigger();
  void RemoveRateTrigger();
  void InitLocalRecordData();

  std::unique_ptr<LevelRateTrigger> _levelRateTrigger;
  std::unique_ptr<QuestRateTrigger> _questRateTrigger;
  std::vector<std::string> _sheetRateScreenPlayList;
  Callback<void()> _finishRateAction;
};
