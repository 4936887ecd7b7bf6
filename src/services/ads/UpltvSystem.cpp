#include "services/ads/UpltvSystem.h"

#include "services/ads/ADSystemManager.h"
#include "services/audio/WwiseAudioManager.h"

namespace Tessel::Advertisement {

ScriptTable UpltvSystem::GetAbtConfig(E_ADType) { return {}; }

void UpltvSystem::OnRewardLoadSuccess(const std::string&, const std::string&) {
  ADSystemManager::Instance()->OnADLoadSuccess();
}

void UpltvSystem::OnRewardLoadFail(const std::string&, const std::string&) {
  ADSystemManager::Instance()->OnADLoadFail();
}

void UpltvSystem::OnUPRewardWillOpenCallback(const std::string&, const std::string&) {
  WwiseAudioManager::Instance()->ForceCloseAllMusicAndSound();
}

void UpltvSystem::OnUPRewardDidOpenCallback(const std::string&, const std::string&) {
  ADSystemManager::Instance()->OnADOpen();
}

void UpltvSystem::OnUPRewardDidClickCallback(const std::string&, const std::string&) {}

void UpltvSystem::OnUPRewardDidGivenCallback(const std::string&, const std::string&) {
  ADSystemManager::Instance()->OnAdGiven();
}

void UpltvSystem::OnUPRewardDidAbandonCallback(const std::string&, const std::string&) {
  ADSystemManager::Instance()->OnAdAbandon();
}

void UpltvSystem::OnUPRewardDidCloseCallback(const std::string&, const std::string&) {
  WwiseAudioManager::Instance()->TryToTurnOnAllMusicAndSound();
}

}  // namespace Tessel::Advertisement
