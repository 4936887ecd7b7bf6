#pragma once
#include "services/ads/IADSystem.h"

namespace Tessel::Advertisement {

/// An ad network that this edition doesn't use. Only its event handlers exist.
class UpltvSystem : public IADSystem {
 public:
  /// Always returns null.
  ScriptTable GetAbtConfig(E_ADType type) override;

  // ---- Without effect in this edition.
  void AddListeners() {}
  void RegesiterSDKFinish(const Callback<void(bool, std::string)>&) {}
  void ClearSDKFinish() {}
  void SetBirthDate(int, int) {}
  void ActionForSdkInitFinish() {}
  void isEuropeanUserCallback() {}

  // ---- Events of the network.
  void OnRewardLoadSuccess(const std::string& placeId, const std::string& info);
  void OnRewardLoadFail(const std::string& placeId, const std::string& info);
  void OnUPRewardWillOpenCallback(const std::string& placeId, const std::string& info);
  void OnUPRewardDidOpenCallback(const std::string& placeId, const std::string& info);
  void OnUPRewardDidClickCallback(const std::string& placeId, const std::string& info);
  void OnUPRewardDidGivenCallback(const std::string& placeId, const std::string& info);
  void OnUPRewardDidAbandonCallback(const std::string& placeId, const std::string& info);
  void OnUPRewardDidCloseCallback(const std::string& placeId, const std::string& info);
};

}  // namespace Tessel::Advertisement
