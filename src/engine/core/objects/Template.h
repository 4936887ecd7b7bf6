#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/DataAsset.h"
#include "engine/core/objects/SceneObject.h"
#include "engine/core/types/TypeInfo.h"

namespace engine {

class Json;

/// What scenes, templates and data assets ask for while they are read. The content builder brings its own.
struct ContentLinks {
  /// The thing at a path, also "UIIcons/Atlas:red"; none when it is missing.
  std::function<std::shared_ptr<Tracked>(const TypeInfo& type, const std::string& path)> asset;
  /// The number of a layer, or -1.
  std::function<int(std::string_view name)> layer;
  /// "Badge.prefab:7:3: there is no field Lable in Badge"
  std::function<void(const std::string& text)> problem;

  /// What the running game uses; others fill in their part at start.
  static ContentLinks& Running();
};

/// Object trees and records out of their files' text, which is JSON with comments. assets/README.md tells the form.
/// Fields: an enumeration by name or number; a record also as the list of its fields, and one that only has a list as
/// that list; a table by other keys than texts as { keys: [ … ], values: [ … ] }; a record of a derived class as {
/// type, fields }; a reference as "#id" (an object, or its first component that fits) or as a path; an asset as a path.
/// What is wrong in a file becomes a problem, and the rest loads; a text of another kind throws JsonError.
struct Template {
  /// A tree that belongs to no scene and never wakes. Destroying it by hand makes every hold read as none.
  static Asset<SceneObject> Read(const Json& text, const std::string& file,
                                 const ContentLinks& links = ContentLinks::Running());
  /// { "type": "ShopSettings", "fields": { … } }
  static Asset<DataAsset> ReadAsset(const Json& text, const std::string& file,
                                    const ContentLinks& links = ContentLinks::Running());
};

}  // namespace engine
