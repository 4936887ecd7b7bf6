#pragma once
#include <string>
#include <vector>

namespace engine {

class Json;
struct TypeInfo;

/// Something that a file refers to.
struct AssetNeed {
  const TypeInfo* Type;
  std::string Path;
  bool operator==(const AssetNeed&) const = default;

  /// What a scene, template or data asset will ask for while it is made, as the types of its fields tell. Free on every
  /// thread. What is wrong in the file is passed over: its reader tells.
  static std::vector<AssetNeed> Of(const Json& file);
};

}  // namespace engine
