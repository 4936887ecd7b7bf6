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
  /// Comes when all that the scene refers to is there too, and keeps that until the next scene is asked for: nothing is
  /// read any more while the scene is made.
  static Task<Asset<TextAsset>> LoadAsync(std::string name);
  static void ForgetNeeds();
  /// The scenes that the package lists; the program starts with the first.
  static std::vector<std::string> Names();
};

}  // namespace engine
