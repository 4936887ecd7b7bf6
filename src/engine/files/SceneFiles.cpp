#include "engine/files/SceneFiles.h"

#include <sstream>

#include "engine/core/Workers.h"
#include "engine/files/AssetSet.h"
#include "engine/files/Bundle.h"
#include "engine/files/Files.h"
#include "engine/files/Json.h"
#include "engine/files/Paths.h"

namespace engine {
namespace {

/// Of the scene that is on its way, or was the last to come.
AssetSet::Things& Needs() {
  static auto& needs = *new AssetSet::Things;  // templates cannot end after the program
  return needs;
}

std::string PathOf(const std::string& name) { return "Scenes/" + name; }

std::vector<AssetNeed> NeedsOf(const std::string& text) try {
  return AssetNeed::Of(Json::Parse(text));
} catch (const JsonError&) {
  return {};  // whoever makes the scene tells
}

}  // namespace

Asset<TextAsset> SceneFiles::Load(const std::string& name) {
  ForgetNeeds();
  auto newer = Bundle::FindInLoaded(TypeOf<TextAsset>(), PathOf(name));
  return newer ? Resources::Cast<TextAsset>(newer) : Resources::Load<TextAsset>(PathOf(name));
}

Task<Asset<TextAsset>> SceneFiles::LoadAsync(std::string name) {
  auto read = co_await AssetSet::LoadNeedsAsync({{&TypeOf<TextAsset>(), PathOf(name)}}, nullptr);
  auto file = read.empty() ? Load(name) : Resources::Cast<TextAsset>(read[0]);
  if (!file) co_return nullptr;
  auto needs = co_await Workers::Run([text = file->Text()] { return NeedsOf(text); });
  Needs() = co_await AssetSet::LoadNeedsAsync(std::move(needs), nullptr);
  co_return file;
}

void SceneFiles::ForgetNeeds() { Needs().clear(); }

std::vector<std::string> SceneFiles::Names() {
  std::vector<std::string> names;
  std::istringstream lines(Files::ReadText(Paths::Data() + "/scenes.txt").value_or(""));
  for (std::string line; std::getline(lines, line);)
    if (!line.empty()) names.push_back(line);
  return names;
}

}  // namespace engine
