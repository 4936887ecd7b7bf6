#include "engine/devices/SoundPackage.h"

#include "engine/files/Files.h"
#include "engine/files/Paths.h"

namespace engine {

SoundPackage::SoundPackage(const std::string& path) {
  if (Files::FolderExists(path))
    _folder = path + "/";
  else
    _archive = std::make_unique<ZipReader>(path);
}

std::string SoundPackage::PathOf(const std::string& file) const {
  return _folder.empty() ? Paths::ShippedPath("Sounds/" + file) : _folder + file;
}

bool SoundPackage::Has(const std::string& file) const {
  return _archive ? EntryIndex(file) >= 0 : Files::FileExists(PathOf(file));
}

Bytes SoundPackage::Read(const std::string& file) const {
  if (!_archive) return Files::Read(PathOf(file)).value();
  std::lock_guard hold(_readLock);
  return _archive->Read(EntryIndex(file));
}

int SoundPackage::EntryIndex(const std::string& file) const {
  const auto& entries = _archive->Entries();
  auto entry = std::ranges::find(entries, file, &ZipEntry::Name);
  return entry == entries.end() ? -1 : static_cast<int>(entry - entries.begin());
}

}  // namespace engine
