#pragma once
#include "services/audio/WwiseAudioManager.h"

/// A sound that plays until Stop() is called or this object is destroyed.
class ScopedSound {
 public:
  using EventType = WwiseAudioManager::EventType;

  ScopedSound() = default;
  ScopedSound(const ScopedSound&) = delete;
  ScopedSound& operator=(const ScopedSound&) = delete;
  ~ScopedSound();
  void Play(EventType play, EventType stop);
  void Stop();

 private:
  std::optional<EventType> _stopEvent;  // stops the sound; nullopt: none is playing
};
