#pragma once
#include "services/audio/WwiseConfig.h"

/// Loads and unloads the sound banks of live events. A bank stays loaded while its event is active, and until the
/// player has left the event's scene.
class ActivityAudioMapper {
 public:
  static std::optional<WwiseConfig::BankName> GetAudioBankNameFromActId(const std::string& activityId);
  static void OnNeedAudioBank(const std::string& activityId);
  static void OnNoNeedAudioBank(const std::string& activityId);
  static void OnEnterScene(const std::string& activityId);
  static void OnLeaveScene();

 private:
  static inline std::string _sceneActivityId;
};
