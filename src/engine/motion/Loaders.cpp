#include "engine/motion/Loaders.h"

#include "engine/core/Log.h"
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

std::shared_ptr<Tracked> ThingAt(const TypeInfo& type, const Json& path) {
  std::shared_ptr<Tracked> thing = Resources::Refer(type, path.AsText());
  if (!thing) Log::Warning("there is no {} at {}", type.name, path.AsText());
  return thing;
}

}  // namespace engine
