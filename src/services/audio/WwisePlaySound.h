#pragma once
#include "services/audio/WwiseAudioManager.h"

/// Lets a prefab play a sound when a control is used, or at a certain time of an animation.
class WwisePlaySound : public Component {
 public:
  void PlaySound(WwiseAudioManager::EventType type) {
    if (auto audio = WwiseAudioManager::Instance()) audio->PostEvent(type);
  }
};
