#pragma once
#include "services/audio/WwiseAudioManager.h"

/// Keeps the listed sounds from playing again until their time has run out.
class SoundCdControl : public MarlowFramework::Singleton<SoundCdControl> {
 public:
  struct SoundCoolDown {
    WwiseAudioManager::EventType SoundEvent{};
    float Time = 0;  // seconds
  };

  /// Whether it may play now. If so, its time begins.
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
