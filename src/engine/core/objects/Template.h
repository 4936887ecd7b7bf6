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

/// Functions that TreeReader calls to find the assets and layers that a file refers to, and to report errors. The game
/// uses Default(). The program that checks the game's content has its own functions.
struct LinkResolver {
  /// Returns the asset with this path, or an asset inside a file: "UIIcons/Atlas:red". Null if there is none.
  std::function<std::shared_ptr<Tracked>(const TypeInfo& type, const std::string& path)> asset;
  /// Returns the number of the layer, or -1 if there is none.
  std::function<int(std::string_view name)> layer;
  /// Called for each error, with a text such as "Prefabs/Badge.prefab, line 7, column 3: Badge has no field Lable".
  std::function<void(const std::string& text)> problem;

  /// The functions that the running program uses. Other modules set `asset` when the program starts.
  static LinkResolver& Default();
};

/// Reads scenes, templates and data assets. The files are JSON with comments; assets/README.md describes the format.
/// Values are written like this:
/// - An enumerator: its name or number.
/// - A record: an object, or the list of its fields' values. If its only field is a list, the record can be just this
///   list.
/// - A record of a derived class: { type, fields }.
/// - A table whose keys are not texts: { keys: [ … ], values: [ … ] }.
/// - A reference: "#id" (an object of the file, or its first component of the right type) or a path.
/// - An asset: a path.
/// Errors in a file are passed to LinkResolver::problem, and the rest is still read. If the whole file has the wrong
/// form, this throws JsonError.
struct Template {
  /// Reads a template: an object that is in no scene and never wakes. If code destroys it, all handles to it become
  /// null.
  static Asset<SceneObject> Read(const Json& text, const std::string& file,
                                 const LinkResolver& links = LinkResolver::Default());
  /// Reads a data asset: { "type": "ShopSettings", "fields": { … } }.
  static Asset<DataAsset> ReadAsset(const Json& text, const std::string& file,
                                    const LinkResolver& links = LinkResolver::Default());
};

}  // namespace engine
