#pragma once
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/files/Resources.h"
#include "engine/files/TextAsset.h"

namespace engine {

/// The texts of scenes by name: in loaded bundles first, the newest first, then in the package.
struct SceneFiles {
  static Asset<TextAsset> Load(const std::string& name);
  static Task<Asset<TextAsset>> LoadAsync(std::string name);
  /// The scenes that the package lists; the program starts with the first.
  static std::vector<std::string> Names();
};

}  // namespace engine
