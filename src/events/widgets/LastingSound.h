#pragma once
#include "services/audio/WwiseAudioManager.h"

/// A sound that plays until Stop() is called or this object is destroyed.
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
  std::optional<EventType> _stop;  // stops the sound; nullopt: none is playing
};
