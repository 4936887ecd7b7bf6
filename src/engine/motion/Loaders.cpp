#include "engine/motion/Loaders.h"

#include "engine/core/Template.h"
#include "engine/motion/Controller.h"
#include "engine/motion/SkeletonData.h"

namespace engine {
namespace {

template <class T>
void AddLoader(std::string ending) {
  Resources::AddLoader<T>(
      {std::move(ending)}, [](AssetFile& file) { return Json::Parse(std::string(file.Data.begin(), file.Data.end())); },
      [](const AssetFile& file, Json& json) {
        return std::vector<AssetPart>{{file.Name(), T::Read(file.Name(), json).Held()}};
      });
}

}  // namespace

void AddMotionLoaders() {
  AddLoader<Clip>(".clip");
  AddLoader<Controller>(".controller");
  AddLoader<SkeletonData>(".skeleton");
}

std::shared_ptr<Tracked> ThingAt(const TypeInfo& type, const std::string& path, std::string_view file) {
  const ContentLinks& links = ContentLinks::Running();
  std::shared_ptr<Tracked> thing = links.asset ? links.asset(type, path) : nullptr;
  if (!thing) links.problem(fmt::format("{}: there is no {} at {}", file, type.name, path));
  return thing;
}

}  // namespace engine
