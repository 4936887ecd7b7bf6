#pragma once
#include <unistd.h>

#include "engine/files/Files.h"
#include "engine/files/Paths.h"

/// Where a benchmark has data and a package of its own. Those after it find everything where it lay before.
class OwnFolder {
 public:
  OwnFolder() { Paths::Set(path, "/nowhere"); }  // a package that is in use cannot be written
  ~OwnFolder() {
    Paths::Set(_data, _package);
    Files::DeleteFolder(path);
  }
  std::string Package() const { return path + "/package"; }
  std::string Resource(const std::string& file) const { return Package() + "/resources/" + file; }

  const std::string path = "/tmp/bench-" + std::to_string(getpid());

 private:
  std::string _data = Paths::Persistent();
  std::string _package = Paths::Data();
};
