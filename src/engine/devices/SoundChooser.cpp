#include "engine/devices/SoundChooser.h"

#include "engine/core/Random.h"

namespace engine {

void SoundChooser::SetSwitchOrState(std::string_view group, std::string_view value, Ref<SceneObject> emitter) {
  if (emitter.Key() == 0) return _states.Set(std::string(group), std::string(value));
  std::erase_if(_switches,
                [&](const Switch& one) { return !one.emitter || (one.emitter == emitter && one.group == group); });
  _switches.push_back({emitter, std::string(group), std::string(value)});
}

const std::string& SoundChooser::ChooseNext(const std::string& name, Ref<SceneObject> emitter) {
  const SoundContainer* container = _project.containers.Find(name);
  if (!container) return name;
  const int count = static_cast<int>(container->items.size()), last = _turns.Get(name, -1);
  if (container->pick == SoundSelection::InTurn) _turns.Set(name, (last + 1) % count);
  if (container->pick == SoundSelection::Random)  // never the same item twice in a row
    _turns.Set(name, (last + 1 + Random::Int(last < 0 ? count : std::max(count - 1, 1))) % count);
  return ChooseNext(SelectedItem(name, *container, emitter), emitter);
}

const std::string& SoundChooser::ResolveSwitches(const std::string& name, Ref<SceneObject> emitter) const {
  const SoundContainer* container = _project.containers.Find(name);
  return container && container->pick == SoundSelection::Switch
             ? ResolveSwitches(SelectedItem(name, *container, emitter), emitter)
             : name;
}

const std::string& SoundChooser::SelectedItem(const std::string& name, const SoundContainer& container,
                                              Ref<SceneObject> emitter) const {
  if (container.pick != SoundSelection::Switch) return container.items[_turns.Get(name)];
  const std::string* value = _states.Find(container.group);
  for (const Switch& one : _switches)
    if (emitter && one.emitter == emitter && one.group == container.group) value = &one.value;
  const auto found = value ? std::ranges::find(container.values, *value) : container.values.end();
  return container.items[found == container.values.end() ? 0 : found - container.values.begin()];
}

}  // namespace engine
