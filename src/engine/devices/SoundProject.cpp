#include "engine/devices/SoundProject.h"

#include "engine/files/text/Json.h"
#include "engine/files/text/Text.h"

namespace engine {
namespace {

SoundAction ReadAction(const std::string& word, const Json& target) {
  auto act = TryParseEnum<SoundActionType>(word, LetterCase::Any);
  if (!act) throw target.Error("a sound cannot " + word);
  return {*act, target.AsText()};
}

/// A container can only contain sounds and containers that are defined before it, so it can't contain itself.
SoundContainer ReadContainer(const Json& json, const SoundProject& project) {
  SoundContainer container;
  if (json.Has("switch")) {
    container.group = json["switch"].AsText();
    for (const auto& [value, item] : json["of"].AsObject()) {
      container.values.push_back(value);
      container.items.push_back(item.AsText());
    }
  } else {
    container.pick = json.Has("random") ? SoundSelection::Random : SoundSelection::InTurn;
    container.items = json[json.Has("random") ? "random" : "inTurn"].To<std::vector<std::string>>();
  }
  if (container.items.empty()) throw json.Error("a container is empty");
  for (const std::string& item : container.items)
    if (!project.sounds.Has(item) && !project.containers.Has(item)) throw json.Error("there is no sound " + item);
  return container;
}

}  // namespace

SoundProject SoundProject::Read(std::string_view text) {
  const Json json = Json::Parse(text);
  SoundProject project;
  project.sounds = json["sounds"].To<Table<std::string, SoundFacts>>();
  if (json.Has("containers"))
    for (const auto& [name, container] : json["containers"].AsObject())
      if (project.sounds.Has(name) || !project.containers.Add(name, ReadContainer(container, project)))
        throw container.Error(name + " is there already");
  for (const auto& [name, actions] : json["events"].AsObject()) {
    std::vector<SoundAction>& event = project.events[name];
    for (const auto& [word, target] : actions.AsObject()) event.push_back(ReadAction(word, target));
  }
  return project;
}

}  // namespace engine
