#pragma once
#include "engine/files/assets/Resources.h"
#include "engine/files/text/Json.h"

namespace engine {

/// Teaches Resources to read clips, controllers and skeletons.
void AddMotionLoaders();

/// What a path in such a file leads to. A missing thing is none, and a problem of that file.
std::shared_ptr<Tracked> ThingAt(const TypeInfo& type, const std::string& path, std::string_view file);
template <class T>
Asset<T> AssetAt(const std::string& path, std::string_view file) {
  return Resources::Cast<T>(ThingAt(TypeOf<T>(), path, file));
}

}  // namespace engine
