#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/SensorRewardDatas.h"
#include "services/reports/SensorsConstant.h"

// TODO: with the reports.
class SensorsAnalysisManager : public SimpleSingleton<SensorsAnalysisManager> {
 public:
  void UpdateUserIsNotificationOn(bool) {}
  void UpdateItemDataProfileInfo(int) {}
  void UpdatePayMentProfile() {}
  void ResUseItem(int) {}
  void RewardGet(SensorsConstant::RewardType, const SensorRewardDatas&, const std::string&) {}
  void NetTimeAdjust(int, int, int, int) {}
  void DMUserDataFetchStart() {}
  void DMUserDataFetchError() {}
  void DMUserDataFetchSuccess(int) {}
  void DMUserDataFetchSyncStrategyChoose() {}
  void DMUserDataUpload(int, const std::string&, const std::string&) {}
  void DMQuestNRepairDataOverwrite(const std::string&, const std::string&) {}
  void ShowChooseData() {}
  void ConfirmChooseData(const std::string&) {}
};
