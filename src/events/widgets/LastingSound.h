#pragma once
#include "services/audio/WwiseAudioManager.h"

/// A sound that goes on until it is told to stop. It ends at the latest with whoever holds it.
class LastingSound {
 public:
  using EventType = WwiseAudioManager::EventType;

  LastingSound() = default;
  LastingSound(const LastingSound&) = delete;
  LastingSound& operator=(const LastingSound&) = delete;
  ~LastingSound();
  void Play(EventType play, EventType stop);
  void Stop();

 private:
  std::optional<EventType> _stop;  // none in silence
};
