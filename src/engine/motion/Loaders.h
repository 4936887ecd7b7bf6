#pragma once
#include "engine/files/Json.h"
#include "engine/files/Resources.h"

namespace engine {

/// Teaches Resources to read clips, controllers and skeletons.
void AddMotionLoaders();

/// Another file's thing by the path that stands in this one. None and a log line when it is missing.
std::shared_ptr<Tracked> ThingAt(const TypeInfo& type, const Json& path);
template <class T>
Asset<T> AssetAt(const Json& path) {
  return Resources::Cast<T>(ThingAt(TypeOf<T>(), path));
}

}  // namespace engine
