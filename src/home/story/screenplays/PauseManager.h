#pragma once
#include "framework/MarlowGameEvent.h"

/// A screenplay has come to its pause point of that key.
class EventScreenPlayPauseEnter : public MarlowFramework::MarlowGameEvent {
 public:
  explicit EventScreenPlayPauseEnter(std::string key = "") : Key(std::move(key)) {}

  std::string Key;
};

/// The keys at whose pause points screenplays wait. Pauses are not counted.
class PauseManager {
 public:
  static void Pause(const std::string& key);
  static void Resume(const std::string& key);
  static bool IsPause(const std::string& key);
  /// At the end of the home.
  static void ResumeAll();

 private:
  static inline OrderedSet<std::string> _paused;
};
