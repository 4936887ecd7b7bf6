#pragma once
#include "services/audio/WwiseAudioManager.h"
#include "services/reports/SensorsConstant.h"
#include "ui/panels/PopPanelCSDefine.h"

/// Constants of the courtyard event: panels, sounds and names for reports.
class ConstructActivityConfiger {
 public:
  using Sound = WwiseAudioManager::EventType;

  static void Init(const std::string& actId) { _actId = actId; }
  /// Returns the id of the event that was initialised last, even if that event is closed by now.
  static const std::string& GetActId() { return _actId; }
  static int GetActTokenId() { return 50102; }

  static std::string GetPanelMain() { return PopPanelCSDefine::PConstructMain; }
  static std::string GetPanelIns() { return PopPanelCSDefine::PConstructIns; }
  static std::string GetPanelDecDone() { return PopPanelCSDefine::PConstructDecDone; }
  static std::string GetPanelLackCoin() { return PopPanelCSDefine::PConstructLackCoinTip; }
  static std::string GetPanelRecycleCoin() { return PopPanelCSDefine::PConstructRecycleCoin; }
  static std::string GetPanelPresucc() { return PopPanelCSDefine::PConstructPreSuccess; }
  static std::string GetPanelPreviewAll() { return PopPanelCSDefine::PConstructPreviewAll; }

  /// Labels for levels in analytics reports: on days with twice as many tokens, and on all other days.
  static std::string GetAnalysisLevelDouble() { return "Christmas_2"; }
  static std::string GetAnalysisLevelSingle() { return "Christmas_1"; }
  static SensorsConstant::RewardType GetAnalysisRewardType() {
    return SensorsConstant::RewardType::res_Christmasreward;
  }

  static Sound GetSoundTokenClick() { return Sound::ExtraCoins_Hit_Xmas; }
  static Sound GetSoundPopUpPanel() { return Sound::PopUpWindow_Open_LNY; }
  static Sound GetSoundCollectCoinShow() { return Sound::TokenCollect_Show_LNY; }
  static Sound GetSoundCollectCoinCollectStart() { return Sound::Play_TokenCollect_Fly_LNY; }
  static Sound GetSoundCollectCoinCollectStop() { return Sound::Stop_TokenCollect_Fly_LNY; }
  static Sound GetSoundCollectCoinCollectDone() { return Sound::TokenCollect_Done_LNY; }
  static Sound GetSoundCoinRecycle() { return Sound::ExtraCoins_Trade_Xmas; }

 private:
  static inline std::string _actId;
};
