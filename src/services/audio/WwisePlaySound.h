#pragma once
#include "services/audio/WwiseAudioManager.h"

/// Lets a template bind a sound to a control or to a key of an animation.
class WwisePlaySound : public Component {
 public:
  void PlaySound(WwiseAudioManager::EventType type) {
    if (auto audio = WwiseAudioManager::Instance()) audio->PostEvent(type);
  }
};
