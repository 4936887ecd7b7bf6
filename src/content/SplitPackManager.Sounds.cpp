#include "content/SplitPackManager.h"
#include "config/ConfManager.h"
#include "config/sheets/player/PackBaseInfoSheet.h"
#include "engine/files/FileRequest.h"
#include "engine/files/Files.h"
#include "services/audio/WwiseAudioManager.h"

namespace {

std::vector<std::string> InstalledPackages() {
  if (!SplitPackManager::IsEnable) return WwiseConfig::PackageInRemote().Values();
  std::vector<std::string> names;
  const auto packs = ConfManager::Instance()->LoadPackBaseInfoSheet();
  for (const auto& row : packs->DataList) {
    if (row->PackName != SplitPackManager::InstalledPack) break;
    names.push_back(row->AbPath);
  }
  return names;
}

}  // namespace

Routine SplitPackManager::DoWwiseAfterSplitPackDone() {
  co_await MoveWwiseToPersistentPath();
  if (auto audio = WwiseAudioManager::Instance()) audio->ReloadAllDlc();
}

Routine SplitPackManager::MoveWwiseToPersistentPath() {
  for (const std::string& name : InstalledPackages()) co_await MoveWwiseToPersistentPath(name);
}

Routine SplitPackManager::MoveWwiseToPersistentPath(std::string pckName) {
  const std::string file = "/" + pckName + ".pck", copy = Constant::LOCAL_WWISE_PACK_PATH_RW() + file;
  Files::MakeFolder(Constant::LOCAL_WWISE_PACK_PATH_RW());
  FileRequest installed(Constant::LOCAL_WWISE_PACK_PATH() + file), present(copy);
  co_await installed;
  co_await present;
  if (installed.Kind() != Failure::None || installed.Body() == present.Body()) co_return;
  Files::Write(copy, installed.Body());  // beside the old one, which may be playing
}
