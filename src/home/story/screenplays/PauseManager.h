#pragma once
#include "framework/MarlowGameEvent.h"

/// Raised when a screenplay reaches a pause point (ScreenPlayPause). `Key` is the name of the pause point.
class EventScreenPlayPauseEnter : public MarlowFramework::MarlowGameEvent {
 public:
  explicit EventScreenPlayPauseEnter(std::string key = "") : Key(std::move(key)) {}

  std::string Key;
};

/// Pauses screenplays at their pause points. Each pause point has a name (`key`), and screenplays wait there while this
/// name is paused. Calls of Pause() aren't counted: one Resume() is enough.
class PauseManager {
 public:
  static void Pause(const std::string& key);
  static void Resume(const std::string& key);
  static bool IsPause(const std::string& key);
  /// Ends all pauses. Called when the player leaves the home scene.
  static void ResumeAll();

 private:
  static inline OrderedSet<std::string> _paused;
};
