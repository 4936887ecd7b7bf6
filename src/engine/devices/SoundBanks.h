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

/// The sounds of the loaded banks, read from packages and from what is built in.
class SoundBanks {
 public:
  explicit SoundBanks(const SoundProject& project);

  void AddBaseFolder(std::string path);
  bool LoadPackage(const std::string& name);
  void UnloadPackages() { _packages.clear(); }

  /// What is there already stays; what was missing may have come with a package since.
  void Load(std::string_view bank);
  void Unload(std::string_view bank);
  /// Its file is there, whether its bank is loaded or not.
  bool HasFile(const std::string& sound) const { return FindFile(sound) != nullptr; }
  std::set<std::string> Loaded() const;
  // None when its bank is not loaded, or has no such file.
  std::shared_ptr<const SoundClip> Clip(const std::string& sound) const;
  std::shared_ptr<SoundStream> Stream(const std::string& sound, double begin) const;

 private:
  struct Entry {
    std::shared_ptr<const SoundPackage> from;
    std::shared_ptr<const SoundClip> clip;  // none of one that streams
  };
  std::shared_ptr<const SoundPackage> FindFile(const std::string& sound) const;

  const SoundProject& _project;
  std::vector<std::string> _baseFolders;                                               // the latest last
  std::vector<std::pair<std::string, std::shared_ptr<const SoundPackage>>> _packages;  // by name, the latest last
  std::shared_ptr<const SoundPackage> _builtIn;
  std::unordered_map<std::string, Entry> _clips;
};

}  // namespace engine
