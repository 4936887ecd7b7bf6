#include "engine/motion/Controller.h"

#include "engine/motion/Loaders.h"

namespace engine {

StateKey StateKeyOf(std::string_view name) {
  constexpr std::string_view Layer = "Base Layer.";
  if (name.starts_with(Layer)) name.remove_prefix(Layer.size());
  uint32_t key = 2166136261;
  for (char letter : name) key = (key ^ static_cast<uint8_t>(letter)) * 16777619;
  return static_cast<StateKey>(key ? key : 1);
}

int Controller::StateIndexOf(StateKey key) const {
  auto found = std::ranges::find(_states, key, &ClipState::key);
  return found == _states.end() ? -1 : static_cast<int>(found - _states.begin());
}

int Controller::StateIndexOrThrow(const Json& state) const {
  int index = StateIndexOf(StateKeyOf(state.AsText()));
  if (index < 0) throw state.Error("there is no state " + state.AsText());
  return index;
}

size_t Controller::FindOrAddTrigger(const std::string& name) {
  auto found = std::ranges::find(_triggers, name);
  if (found == _triggers.end()) found = _triggers.insert(found, name);
  return static_cast<size_t>(found - _triggers.begin());
}

Asset<Controller> Controller::Read(std::string name, const Json& json) {
  auto controller = Asset<Controller>::Make();
  controller->_name = std::move(name);
  const Json::Items& list = json["states"].AsList();
  for (const Json& from : list) {
    ClipState state{.name = from["name"].AsText(), .key = StateKeyOf(from["name"].AsText())};
    if (from.Has("clip")) state.clip = LoadAssetOrReport<Clip>(from["clip"].AsText(), controller->_name);
    if (from.Has("blend"))
      for (const Json& clip : from["blend"].AsList())
        state.blend.push_back(LoadAssetOrReport<Clip>(clip.AsText(), controller->_name));
    if (from.Has("listeners"))
      for (const Json& listener : from["listeners"].AsList())
        state.listeners.push_back(LoadAssetOrReport<StateListener>(listener.AsText(), controller->_name));
    state.paced = from.Has("paced") && from["paced"].AsBool();
    state.loops = from.Has("loop") ? from["loop"].AsBool() : state.clip && state.clip->Loops();
    controller->_states.push_back(std::move(state));
  }
  for (size_t i = 0; i < list.size(); ++i) {
    ClipState& state = controller->_states[i];
    if (list[i].Has("next")) state.next = controller->StateIndexOrThrow(list[i]["next"]);
    if (!list[i].Has("on")) continue;
    for (const auto& [trigger, to] : list[i]["on"].AsObject()) {
      size_t at = controller->FindOrAddTrigger(trigger);
      state.on.resize(std::max(state.on.size(), at + 1), -1);
      state.on[at] = controller->StateIndexOrThrow(to);
    }
  }
  return controller;
}

}  // namespace engine
