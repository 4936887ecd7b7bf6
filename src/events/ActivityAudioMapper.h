#pragma once
#include "services/audio/WwiseConfig.h"

/// The sounds of a live event's own. They are there while it lives, and until the player has left its scene.
class ActivityAudioMapper {
 public:
  static std::optional<WwiseConfig::BankName> GetAudioBankNameFromActId(const std::string& activityId);
  static void OnNeedAudioBank(const std::string& activityId);
  static void OnNoNeedAudioBank(const std::string& activityId);
  static void OnEnterScene(const std::string& activityId);
  static void OnLeaveScene();

 private:
  static inline std::string _inSceneOf;
};
