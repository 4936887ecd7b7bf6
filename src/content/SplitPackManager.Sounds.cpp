#include "content/SplitPackManager.h"
#include "config/ConfManager.h"
#include "config/sheets/player/PackBaseInfoSheet.h"
#include "engine/core/time/Workers.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "services/audio/WwiseAudioManager.h"

namespace {

std::vector<std::string> InstalledSoundPackages() {
  if (!SplitPackManager::IsEnable) return WwiseConfig::PackageInRemote().Values();
  std::vector<std::string> names;
  const auto packs = ConfManager::Instance()->LoadPackBaseInfoSheet();
  for (const auto& row : packs->DataList) {
    if (row->PackName != SplitPackManager::InstalledPack) break;
    names.push_back(row->AbPath);
  }
  return names;
}

/// Reads the files in pieces, because sound packages are large and are compared at every start.
bool AreEqual(const std::string& path, const std::string& otherPath) {
  if (!Files::FileExists(otherPath) || Files::Size(path) != Files::Size(otherPath)) return false;
  auto file = FileStream::Open(path, FileStream::Mode::Read),
       other = FileStream::Open(otherPath, FileStream::Mode::Read);
  if (!file || !other) return false;
  Bytes piece(1 << 16), otherPiece(piece.size());
  int count;
  while ((count = file->Read(piece)) > 0)
    if (other->Read(otherPiece) != count || piece != otherPiece) return false;
  return count == 0;
}

void CopySoundsToDevice(const std::string& file, const std::string& folder) {
  const std::string installed = Paths::ShippedPath("LocalWwisePacks" + file), copy = folder + file;
  if (Files::FileExists(installed) && !AreEqual(installed, copy) && Files::Size(installed) <= Files::FreeSpace(folder))
    Files::Copy(installed, copy);  // replaces the old file atomically, because it may be playing
}

/// Copies all files in a single worker task. The loading screen waits for the copies, and each additional task would
/// take some frames.
Routine CopySoundsToDevice(std::vector<std::string> packages) {
  const std::string folder = SplitPackManager::Constant::LOCAL_WWISE_PACK_PATH_RW();
  Files::MakeFolder(folder);
  co_await Workers::Run([packages = std::move(packages), folder] {
    for (const std::string& name : packages) CopySoundsToDevice("/" + name + ".pck", folder);
  });
}

}  // namespace

Routine SplitPackManager::DoWwiseAfterSplitPackDone() {
  co_await MoveWwiseToPersistentPath();
  if (auto audio = WwiseAudioManager::Instance()) audio->ReloadAllDlc();
}

Routine SplitPackManager::MoveWwiseToPersistentPath() { return CopySoundsToDevice(InstalledSoundPackages()); }

Routine SplitPackManager::MoveWwiseToPersistentPath(std::string pckName) {
  return CopySoundsToDevice({std::move(pckName)});
}
