#include "engine/devices/SoundBanks.h"

#include "engine/core/Log.h"
#include "engine/files/Files.h"

namespace engine {
namespace {

std::function<Bytes()> Fetch(std::shared_ptr<const SoundPackage> from, const std::string& sound) {
  return [from = std::move(from), sound] { return from->Read(sound); };
}

}  // namespace

SoundBanks::SoundBanks(const SoundProject& project) : _project(project), _builtIn(std::make_shared<SoundPackage>()) {}

void SoundBanks::AddBaseFolder(std::string path) {
  std::erase(_baseFolders, path);
  _baseFolders.push_back(std::move(path));
}

bool SoundBanks::LoadPackage(const std::string& name) {
  for (auto folder = _baseFolders.rbegin(); folder != _baseFolders.rend(); ++folder) {
    const std::string path = *folder + "/" + name + ".pck";
    if (!Files::FileExists(path) && !Files::FolderExists(path)) continue;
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
    if (auto from = FindPackageWithFile(sound))
      _clips[sound] = {from, facts.streams ? nullptr : SoundClip::StartLoading(sound, Fetch(from, sound))};
    else
      Log::Warning("there is no sound file {}", sound);
  }
  if (!known) Log::Warning("there is no sound bank {}", bank);
}

void SoundBanks::Unload(std::string_view bank) {
  std::erase_if(_clips, [bank](const auto& clip) { return SoundProject::BankOf(clip.first) == bank; });
}

std::set<std::string> SoundBanks::LoadedBanks() const {
  std::set<std::string> banks;
  for (const auto& [sound, clip] : _clips) banks.emplace(SoundProject::BankOf(sound));
  return banks;
}

std::shared_ptr<const SoundClip> SoundBanks::Clip(const std::string& sound) const {
  const auto found = _clips.find(sound);
  return found == _clips.end() ? nullptr : found->second.clip;
}

std::shared_ptr<SoundStream> SoundBanks::OpenStream(const std::string& sound, double begin) const {
  const auto found = _clips.find(sound);
  return found == _clips.end() ? nullptr : SoundStream::Open(sound, Fetch(found->second.from, sound), begin);
}

std::shared_ptr<const SoundPackage> SoundBanks::FindPackageWithFile(const std::string& sound) const {
  for (auto package = _packages.rbegin(); package != _packages.rend(); ++package)
    if (package->second->Has(sound)) return package->second;
  return _builtIn->Has(sound) ? _builtIn : nullptr;
}

}  // namespace engine
