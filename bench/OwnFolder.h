#pragma once
#include <cstdlib>
#include <filesystem>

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

  /// What the game draws all pictures and texts with, for a package that has only what is measured.
  void TakeShadersAndFonts() const {
    for (const char* part : {"/resources/Shaders", "/resources/Fonts", "/assets/fonts"}) {
      std::filesystem::create_directories(Package() + part);
      std::filesystem::copy(BuiltPackage() + part, Package() + part, std::filesystem::copy_options::recursive);
    }
  }

  /// The game's own, which lies beside this program.
  static std::string BuiltPackage() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/package";
  }

  const std::string path = mkdtemp(std::string("/tmp/bench-XXXXXX").data());

 private:
  std::string _data = Paths::Persistent();
  std::string _package = Paths::Data();
};
