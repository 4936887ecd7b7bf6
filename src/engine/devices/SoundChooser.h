#pragma once
#include "engine/core/objects/SceneObject.h"
#include "engine/devices/SoundProject.h"

namespace engine {

/// Knows which sound a container stands for: by switches and states, by whose turn it is, or by lot.
class SoundChooser {
 public:
  explicit SoundChooser(const SoundProject& project) : _project(project) {}

  /// Without an emitter it is a state.
  void Set(std::string_view group, std::string_view value, Ref<SceneObject> emitter);
  void Reset(const std::string& container) { _turns.Remove(container); }
  /// The sound for a new play of a sound or container. The text lives as long as the name or the project.
  const std::string& Next(const std::string& name, Ref<SceneObject> emitter);
  /// What switches and states make of it now; a container of another kind is left as it is.
  const std::string& Current(const std::string& name, Ref<SceneObject> emitter) const;

 private:
  struct Switch {
    Ref<SceneObject> emitter;
    std::string group, value;
  };
  const std::string& ItemOf(const std::string& name, const SoundContainer& container, Ref<SceneObject> emitter) const;

  const SoundProject& _project;
  std::vector<Switch> _switches;
  Table<std::string, std::string> _states;
  Table<std::string, int> _turns;  // what each container gave last
};

}  // namespace engine
