#include "engine/devices/SoundProject.h"

#include "engine/files/text/Json.h"

namespace engine {
namespace {

constexpr std::pair<std::string_view, SoundAct> Acts[] = {{"play", SoundAct::Play},   {"stop", SoundAct::Stop},
                                                          {"pause", SoundAct::Pause}, {"resume", SoundAct::Resume},
                                                          {"mute", SoundAct::Mute},   {"unmute", SoundAct::Unmute}};

SoundAction ReadAction(const std::string& word, const Json& target) {
  auto act = std::ranges::find(Acts, word, &std::pair<std::string_view, SoundAct>::first);
  if (act == std::end(Acts)) throw target.Error("a sound cannot " + word);
  return {act->second, target.AsText()};
}

}  // namespace

SoundProject SoundProject::Read(std::string_view text) {
  const Json json = Json::Parse(text);
  SoundProject project;
  project.sounds = json["sounds"].To<Table<std::string, SoundFacts>>();
  for (const auto& [name, actions] : json["events"].AsObject()) {
    std::vector<SoundAction>& event = project.events[name];
    for (const auto& [word, target] : actions.AsObject()) event.push_back(ReadAction(word, target));
  }
  return project;
}

}  // namespace engine
