#pragma once
#include "engine/files/assets/Resources.h"
#include "engine/files/text/Json.h"

namespace engine {

/// Lets Resources load clips, controllers and skeletons.
void AddMotionLoaders();

/// Returns the asset at a path that `referringFile` contains. If there is none, it returns null and reports a problem
/// with that file.
std::shared_ptr<Tracked> UntypedAssetAt(const TypeInfo& type, const std::string& path, std::string_view referringFile);
template <class T>
Asset<T> AssetAt(const std::string& path, std::string_view referringFile) {
  return Resources::Cast<T>(UntypedAssetAt(TypeOf<T>(), path, referringFile));
}

}  // namespace engine
