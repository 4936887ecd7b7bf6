#pragma once
#include <string>
#include <vector>

#include "engine/core/Table.h"
#include "engine/files/text/Json.h"
#include "tools/content/Sources.h"

namespace content {

/// A file that is downloaded or installed separately from the package's own resources.
struct PackedFile {
  std::string Name, Md5;
  int64_t Size = 0;
  bool Sound = false;
};

/// The packs of a build. The game gets them as two lists: PacksXml() has the files of each pack, and ResourcesJson()
/// has the pack of each resource.
struct PackList {
  Table<std::string, std::vector<PackedFile>> Packs;
  /// The pack and the bundle of each resource.
  Json Resources = Json::Items();

  void Add(const std::string& pack, PackedFile file);
  void AddResources(const SourceGroup& bundle, const std::vector<std::string>& needs);
  std::string PacksXml() const;
  std::string ResourcesJson() const;

 private:
  void AddResource(const std::string& path, const std::string& file, const std::string& pack, const std::string& inside,
                   const std::vector<std::string>& needs, bool sound);
};

}  // namespace content
