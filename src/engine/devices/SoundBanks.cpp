#include "engine/devices/SoundBanks.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace engine {
namespace {

std::shared_ptr<const SoundClip> Read(std::shared_ptr<const SoundPackage> from, const std::string& sound) {
  return SoundClip::Load(sound, [from, sound] { return from->Read(sound); });
}

}  // namespace

SoundBanks::SoundBanks(const SoundProject& project) : _project(project) {
  const std::string builtIn = Paths::Streaming() + "/Sounds";
  if (Files::FolderExists(builtIn)) _builtIn = std::make_shared<SoundPackage>(builtIn);
}

void SoundBanks::AddBaseFolder(std::string path) {
  std::erase(_baseFolders, path);
  _baseFolders.push_back(std::move(path));
}

bool SoundBanks::LoadPackage(const std::string& name) {
  for (auto folder = _baseFolders.rbegin(); folder != _baseFolders.rend(); ++folder) {
    const std::string path = *folder + "/" + name + ".pck";
    if (!Files::Exists(path) && !Files::FolderExists(path)) continue;
    try {
      auto package = std::make_shared<const SoundPackage>(path);
      std::erase_if(_packages, [&name](const auto& one) { return one.first == name; });
      _packages.emplace_back(name, std::move(package));
      return true;
    } catch (const ZipError& error) {
      Log::Error("the sound package {} cannot be used: {}", path, error.what());
      return false;
    }
  }
  Log::Warning("there is no sound package {}", name);
  return false;
}

void SoundBanks::Load(std::string_view bank) {
  bool known = false;
  for (const auto& [sound, facts] : _project.sounds) {
    if (SoundProject::BankOf(sound) != bank) continue;
    known = true;
    if (_clips.contains(sound)) continue;
    if (auto from = FindFile(sound))
      _clips[sound] = facts.onDemand ? Entry{.from = from} : Entry{.clip = Read(from, sound)};
    else
      Log::Warning("there is no sound file {}", sound);
  }
  if (!known) Log::Warning("there is no sound bank {}", bank);
}

void SoundBanks::Unload(std::string_view bank) {
  std::erase_if(_clips, [bank](const auto& clip) { return SoundProject::BankOf(clip.first) == bank; });
}

std::shared_ptr<const SoundClip> SoundBanks::Clip(const std::string& sound) {
  auto found = _clips.find(sound);
  if (found == _clips.end()) return nullptr;
  Entry& entry = found->second;
  if (entry.clip) return entry.clip;
  for (auto& [name, other] : _clips)
    if (other.from) other.clip = nullptr;
  return entry.clip = Read(entry.from, sound);
}

std::shared_ptr<const SoundPackage> SoundBanks::FindFile(const std::string& sound) const {
  for (auto package = _packages.rbegin(); package != _packages.rend(); ++package)
    if (package->second->Has(sound)) return package->second;
  return _builtIn && _builtIn->Has(sound) ? _builtIn : nullptr;
}

}  // namespace engine
