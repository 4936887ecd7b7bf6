#pragma once
#include <functional>
#include <string>

#include "engine/core/Values.h"

namespace content {

/// One of the files that a device installs.
struct PackageFile {
  std::string Path;                     // "resources/Config/KeyValue/KeyValueInfo.bytes"
  std::string Recipe;                   // changes with all that it is made of
  std::function<std::string()> Digest;  // of its content before that is enciphered
  std::function<Bytes()> Make;
};

}  // namespace content
