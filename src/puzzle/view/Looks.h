#pragma once
#include "puzzle/model/NodeValue.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class SkeletonImage;
}

/// What the views of pieces and layers share. A silent view has no pictures, so all of it takes none.
class Looks {
 public:
  /// All that a board lets be heard. What ends a sound is posted directly, for a board that has been left ends it, too.
  static void Sound(WwiseAudioManager::EventType event);
  static void Sound(WwiseAudioManager::EventType event, int step);
  /// From its start. An empty name plays nothing.
  static void Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop = false);
  /// Once, and then the idle animation again. Without the first, the second at once.
  static void React(Ref<SkeletonImage> skeleton, std::string_view reaction, std::string_view idle);
  /// Read from the skeleton's file, so that a silent view waits as long as a drawn one.
  static float LengthOf(const std::string& skeleton, std::string_view animation);
  static void Show(Ref<SceneObject> object, bool shown);
  /// Where the view stands. An empty name plays nothing.
  static void Effect(const std::string& name, const Component& view, float seconds);
  /// The first entry is for one life. Empty for a life without one.
  static std::string NameFor(const std::vector<std::string>& names, int life);

  /// For what must show something: a level may give more lives than there are entries, and gets the last then.
  template <class Look>
  static Look ForLife(const std::vector<Look>& entries, int life, const Component& view) {
    if (entries.empty()) return {};
    if (life > std::ssize(entries)) LogTooManyLives(life, view);
    return entries[std::clamp<int>(life, 1, entries.size()) - 1];
  }

  /// An empty one for no colour.
  template <class Look>
  static Look ForColour(const std::vector<Look>& entries, NodeValue colour) {
    auto index = static_cast<size_t>(colour);
    return index < entries.size() ? entries[index] : Look();
  }

 private:
  static void LogTooManyLives(int life, const Component& view);
};
