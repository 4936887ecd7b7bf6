#pragma once
#include "services/ads/IADSystem.h"

namespace Tessel::Advertisement {

/// A network that is never made in this edition: only what its events would mean to the game.
class UpltvSystem : public IADSystem {
 public:
  ScriptTable GetAbtConfig(E_ADType type) override;

  // ---- What it would be told. It listens to nothing.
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
