#pragma once
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/devices/SoundClip.h"
#include "engine/devices/SoundPackage.h"
#include "engine/devices/SoundProject.h"
#include "engine/devices/SoundStream.h"

namespace engine {

/// The sounds of the loaded banks. Their files are in sound packages or in the package of the game.
class SoundBanks {
 public:
  explicit SoundBanks(const SoundProject& project);

  void AddBaseFolder(std::string path);
  bool LoadPackage(const std::string& name);
  /// Removes all packages. Sounds that are already loaded stay loaded.
  void UnloadPackages() { _packages.clear(); }

  /// Loads the sounds of the bank that are not loaded yet. Call this again after a new package was loaded, because the
  /// package may contain files that were missing before.
  void Load(std::string_view bank);
  void Unload(std::string_view bank);
  /// Returns true if the file of the sound exists, even if its bank is not loaded.
  bool HasFile(const std::string& sound) const { return FindPackageWithFile(sound) != nullptr; }
  std::set<std::string> LoadedBanks() const;
  // Clip() and OpenStream() return null if the bank of the sound is not loaded, or if the file is missing.
  std::shared_ptr<const SoundClip> Clip(const std::string& sound) const;
  std::shared_ptr<SoundStream> OpenStream(const std::string& sound, double begin) const;

 private:
  struct Entry {
    std::shared_ptr<const SoundPackage> from;
    std::shared_ptr<const SoundClip> clip;  // null if the sound is streamed
  };
  std::shared_ptr<const SoundPackage> FindPackageWithFile(const std::string& sound) const;

  const SoundProject& _project;
  std::vector<std::string> _baseFolders;  // folders with sound packages; the newest last
  std::vector<std::pair<std::string, std::shared_ptr<const SoundPackage>>> _packages;  // by name, the newest last
  std::shared_ptr<const SoundPackage> _builtIn;
  std::unordered_map<std::string, Entry> _clips;
};

}  // namespace engine
