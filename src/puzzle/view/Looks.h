#pragma once
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class SkeletonImage;
}

/// What the views of pieces and layers share. A silent view has no pictures, so all of it takes none.
class Looks {
 public:
  static void Sound(WwiseAudioManager::EventType event);
  /// From its start. An empty name plays nothing.
  static void Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop = false);
  /// The first entry is for one life. Empty for a life without one.
  static std::string NameFor(const std::vector<std::string>& names, int life);

  /// For what must show something: a level may give more lives than there are entries, and gets the last then.
  template <class Look>
  static Look ForLife(const std::vector<Look>& entries, int life, const Component& view) {
    if (entries.empty()) return {};
    if (life > std::ssize(entries)) LogTooManyLives(life, view);
    return entries[std::clamp<int>(life, 1, entries.size()) - 1];
  }

 private:
  static void LogTooManyLives(int life, const Component& view);
};
