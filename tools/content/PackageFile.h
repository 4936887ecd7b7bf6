#pragma once
#include <functional>
#include <string>

#include "engine/core/Values.h"

namespace content {

/// A file that a device installs.
struct PackageFile {
  std::string Path;    // "resources/Config/KeyValue/KeyValueInfo.bytes"
  std::string Recipe;  // describes everything from which the file is made; if it hasn't changed, neither has the file
  std::function<std::string()> Digest;  // returns the digest of the content before encryption
  std::function<Bytes()> Make;
};

}  // namespace content
