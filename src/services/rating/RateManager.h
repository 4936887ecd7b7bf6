#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/play/panels/LevelRateTrigger.h"
#include "services/rating/QuestRateTrigger.h"

/// Far into the levels someone of the house asks how the player likes it here. The scripts show the panel behind the
/// scene and end the invitation.
class RateManager : public SimpleSingleton<RateManager> {
 public:
  enum class TapButtonType { Enjoy, NotEnough, Later };

  void Init() override;
  void Destroy() override;

  /// The cool-down is over.
  PROPERTY bool IsCanPlayerRate() const;
  PROPERTY bool IsCanRate() const;
  /// An invitation has begun and nobody has ended it.
  PROPERTY bool IsTriggerRateScreenPlaySuccess() const { return !_curPlayRateScreenplayName.empty(); }
  PROPERTY bool IsHasRateReward() const;
  PROPERTY const std::vector<std::string>& SheetRateScreenPlayList();

  void OnLevelTriggerEvent(const LevelTriggerRateEvent& e);
  void OnQuestTriggerEvent(const QuestTriggerRateEvent& e);
  void PlayRateQuest();
  /// Empty when there is none.
  std::string SelectCanPlayRateScreenPlay();
  bool CheckNeedQuestHasFinish(const std::string& needQuestId) const;
  /// The key names the setting that tells how long nobody asks again; an empty one leaves that as it is.
  void FinishRateSetUserCold(const std::string& key, bool isPlayFinishAction);
  void PlayFinishRateAction();
  /// Nobody will end it any more.
  void ForgetInvitation();
  void SensorRate(TapButtonType btnType, bool hasReward, bool receiveReward);
  void InitDebugTool();

  std::string _curPlayRateScreenplayName;  // the invitation's scene, whose name ends with who asks; empty for none

 private:
  void InitRateTrigger();
  void RemoveRateTrigger();
  void InitLocalRecordData();

  std::unique_ptr<LevelRateTrigger> _levelRateTrigger;
  std::unique_ptr<QuestRateTrigger> _questRateTrigger;
  std::vector<std::string> _sheetRateScreenPlayList;
  Callback<void()> _finishRateAction;
};
