#pragma once
#include "services/audio/WwiseAudioManager.h"

/// Gives some sounds a minimum interval, so that they aren't played too often.
class SoundCdControl : public MarlowFramework::Singleton<SoundCdControl> {
 public:
  struct SoundCoolDown {
    WwiseAudioManager::EventType SoundEvent{};
    float Time = 0;  // minimum interval between two plays of the sound, in seconds
  };

  /// Returns true if the sound may be played now, and then starts its interval.
  bool TryToAddSoundCd(WwiseAudioManager::EventType type);

  std::vector<SoundCoolDown> CoolDownList;

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;

 private:
  struct Cooling {
    float time = 0;
    float left = 0;
  };
  Table<WwiseAudioManager::EventType, Cooling> _coolDownDic;
};
