#pragma once
#include <cstdlib>
#include <filesystem>

#include "engine/files/Files.h"
#include "engine/files/Paths.h"

/// A temporary folder for the saved data and the package of one benchmark. The destructor deletes it and restores the
/// paths for the next benchmark.
class OwnFolder {
 public:
  /// There is no package yet: "/nowhere" doesn't exist. The benchmark can write its own package, and then set its path.
  OwnFolder() { Paths::Set(path, "/nowhere"); }
  ~OwnFolder() {
    Paths::Set(_data, _package);
    Files::DeleteFolder(path);
  }
  std::string Package() const { return path + "/package"; }
  std::string Resource(const std::string& file) const { return Package() + "/resources/" + file; }

  /// Copies the game's shaders and fonts into the benchmark's package. Without them nothing can be drawn.
  void CopyShadersAndFonts() const {
    for (const char* part : {"/resources/Shaders", "/resources/Fonts", "/assets/fonts"}) {
      std::filesystem::create_directories(Package() + part);
      std::filesystem::copy(BuiltPackage() + part, Package() + part, std::filesystem::copy_options::recursive);
    }
  }

  /// Returns the folder of the game's own package, which is next to this program.
  static std::string BuiltPackage() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content/package";
  }

  const std::string path = mkdtemp(std::string("/tmp/bench-XXXXXX").data());

 private:
  std::string _data = Paths::Persistent();
  std::string _package = Paths::PackageFolder();
};
