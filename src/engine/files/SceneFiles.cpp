#include "engine/files/SceneFiles.h"

#include <sstream>

#include "engine/core/Task.h"
#include "engine/files/Bundle.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace engine {
namespace {

std::string PathOf(const std::string& name) { return "Scenes/" + name; }

Asset<TextAsset> FromBundles(const std::string& name) {
  return Resources::Cast<TextAsset>(Bundle::FindInLoaded(TypeOf<TextAsset>(), PathOf(name)));
}

}  // namespace

Asset<TextAsset> SceneFiles::Load(const std::string& name) {
  auto newer = FromBundles(name);
  return newer ? newer : Resources::Load<TextAsset>(PathOf(name));
}

Task<Asset<TextAsset>> SceneFiles::LoadAsync(std::string name) {
  auto newer = FromBundles(name);
  if (!newer) co_return co_await Resources::LoadAsync<TextAsset>(PathOf(name));
  co_await NextFrame();
  co_return newer;
}

std::vector<std::string> SceneFiles::Names() {
  std::vector<std::string> names;
  std::istringstream lines(Files::ReadText(Paths::Data() + "/scenes.txt").value_or(""));
  for (std::string line; std::getline(lines, line);)
    if (!line.empty()) names.push_back(line);
  return names;
}

}  // namespace engine
