#pragma once

/// The entry point for sound and music.
class WwiseAudioManager {
 public:
  static bool HasPack(const std::string& name);
};
