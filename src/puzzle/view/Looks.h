#pragma once
#include "puzzle/model/NodeValue.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class SkeletonImage;
}

/// Sounds, animations and effects for the views of pieces and layers. The pictures of a headless view are
/// null, so all functions accept null.
class Looks {
 public:
  /// Plays a sound of the board, unless the level is over. To stop a looping sound, post its stop event directly to
  /// WwiseAudioManager, because that must also work after the level.
  static void Sound(WwiseAudioManager::EventType event);
  static void Sound(WwiseAudioManager::EventType event, int step);
  /// Plays the animation from its start. Does nothing if the name is empty.
  static void Play(Ref<SkeletonImage> skeleton, std::string_view animation, bool loop = false);
  /// Plays `reaction` once, then `idle` in a loop. If `reaction` is empty, `idle` starts at once.
  static void PlayThenIdle(Ref<SkeletonImage> skeleton, std::string_view reaction, std::string_view idle);
  /// Returns the length of an animation in seconds, or 0 if it doesn't exist. Reads it from the skeleton's file,
  /// because headless views have no skeleton but must wait as long as drawn ones.
  static float AnimationSeconds(const std::string& skeleton, std::string_view animation);
  static void SetActive(Ref<SceneObject> object, bool shown);
  /// Plays an effect at the view's position for this many seconds. Does nothing if the name is empty.
  static void Effect(const std::string& name, const Component& view, float seconds);
  /// Returns names[life - 1], or an empty string if there is no such entry.
  static std::string NameFor(const std::vector<std::string>& names, int life);

  /// Returns entries[life - 1], or the nearest entry if `life` is out of range. Use this for pictures that must always
  /// show something: a level may set more life than there are pictures.
  template <class Look>
  static Look ForLife(const std::vector<Look>& entries, int life, const Component& view) {
    if (entries.empty()) return {};
    if (life > std::ssize(entries)) LogTooManyLives(life, view);
    return entries[std::clamp<int>(life, 1, entries.size()) - 1];
  }

  /// Returns the entry for this colour, or an empty one if there is none.
  template <class Look>
  static Look ForColour(const std::vector<Look>& entries, NodeValue colour) {
    auto index = static_cast<size_t>(colour);
    return index < entries.size() ? entries[index] : Look();
  }

 private:
  static void LogTooManyLives(int life, const Component& view);
};
