#pragma once
#include "engine/files/assets/Resources.h"
#include "engine/files/text/Json.h"

namespace engine {

/// Lets Resources load clips, controllers and skeletons.
void AddMotionLoaders();

/// Returns the asset at `path`. If there is none, returns null and reports a problem with `referringFile`, which
/// contains this path.
std::shared_ptr<Tracked> LoadUntypedAssetOrReport(const TypeInfo& type, const std::string& path,
                                                  std::string_view referringFile);
template <class T>
Asset<T> LoadAssetOrReport(const std::string& path, std::string_view referringFile) {
  return Resources::Cast<T>(LoadUntypedAssetOrReport(TypeOf<T>(), path, referringFile));
}

}  // namespace engine
