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

std::string SoundPackage::PlaceOf(const std::string& file) const {
  return _folder.empty() ? Paths::Shipped("Sounds/" + file) : _folder + file;
}

bool SoundPackage::Has(const std::string& file) const {
  return _archive ? Entry(file) >= 0 : Files::Exists(PlaceOf(file));
}

Bytes SoundPackage::Read(const std::string& file) const {
  if (!_archive) return Files::Read(PlaceOf(file)).value();
  std::lock_guard hold(_reading);
  return _archive->Read(Entry(file));
}

int SoundPackage::Entry(const std::string& file) const {
  const auto& entries = _archive->Entries();
  auto entry = std::ranges::find(entries, file, &ZipEntry::Name);
  return entry == entries.end() ? -1 : static_cast<int>(entry - entries.begin());
}

}  // namespace engine
