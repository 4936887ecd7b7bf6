#pragma once
#include "engine/core/objects/SceneObject.h"
#include "engine/devices/SoundProject.h"

namespace engine {

/// Selects a sound from a container: by switches and states, in turn, or at random.
class SoundChooser {
 public:
  explicit SoundChooser(const SoundProject& project) : _project(project) {}

  /// Sets a switch of the emitter. Without an emitter, sets a state, which is the same for all emitters.
  void SetSwitchOrState(std::string_view group, std::string_view value, Ref<SceneObject> emitter);
  /// Forgets which item the container played last. If it plays its items in turn, it starts again with the first one.
  void Reset(const std::string& container) { _turns.Remove(container); }
  /// Returns the sound to play for `name`, which is a sound or a container. The result is a reference to `name` or to a
  /// text in the SoundProject.
  const std::string& ChooseNext(const std::string& name, Ref<SceneObject> emitter);
  /// Returns the sound that the switches and states select now. Returns `name` if it's a sound or another kind of
  /// container.
  const std::string& ResolveSwitches(const std::string& name, Ref<SceneObject> emitter) const;

 private:
  struct Switch {
    Ref<SceneObject> emitter;
    std::string group, value;
  };
  const std::string& SelectedItem(const std::string& name, const SoundContainer& container,
                                  Ref<SceneObject> emitter) const;

  const SoundProject& _project;
  std::vector<Switch> _switches;
  Table<std::string, std::string> _states;
  Table<std::string, int> _turns;  // for each container, the index of the item that was played last
};

}  // namespace engine
