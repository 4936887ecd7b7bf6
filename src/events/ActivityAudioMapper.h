#pragma once
#include "services/audio/WwiseConfig.h"

/// The sounds that an event needs while it lives.
class ActivityAudioMapper {
 public:
  static std::optional<WwiseConfig::BankName> GetAudioBankNameFromActId(const std::string& activityId);
  static void OnNeedAudioBank(const std::string& activityId);
  static void OnNoNeedAudioBank(const std::string& activityId);
};
