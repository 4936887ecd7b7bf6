#include "content/updates/HotUpdateFSM_DownResources.h"

#include "content/HotUpdateConstant.h"
#include "content/SimpleThreadWorker.h"
#include "content/updates/InstalledPatches.h"
#include "engine/files/Files.h"
#include "framework/ZipHelper.h"
#include "framework/ciphers/DigestUtility.h"
#include "net/TesselHttpManager.h"

namespace MarlowFramework {
namespace {

using enum EUpdateStep;

/// Whenever the work is cut off, a folder under a patch's name is a whole patch. One that fails leaves nothing: on a
/// full disk the player's saves need the room.
void Unpack(const Bytes& archive, const GameVersion& base, const GameVersion& version) {
  const std::string folder = version.GetPatchFolder(), draft = folder + ".new", old = folder + ".old";
  try {
    bool inPlace = Files::DeleteFolder(draft) && Files::DeleteFolder(old);
    ZipHelper::UnZip(archive, draft);
    inPlace = inPlace && Files::SyncFolder(draft) && Files::Room(draft) > 0 &&
              (!Files::FolderExists(folder) || Files::Move(folder, old)) && Files::Move(draft, folder) &&
              InstalledPatches::Record(base, version);
    if (!inPlace) throw ZipError("a patch cannot be put in its place: " + folder);
  } catch (...) {
    Files::DeleteFolder(draft);
    throw;
  }
  Files::DeleteFolder(old);
}

}  // namespace

HotUpdateFSM_DownResources::HotUpdateFSM_DownResources(HotUpdateFSM& machine)
    : HotUpdateFSMBase(machine, UPDATE_STEP_DOWN_RESOURCE_FILES, 70) {}

void HotUpdateFSM_DownResources::DoBeforeEntering(IFSMHost* host) {
  HotUpdateFSMBase::DoBeforeEntering(host);
  Download();
}

const HotUpdateVersionFileData& HotUpdateFSM_DownResources::TargetPatch() const {
  return mFSM->BlackBoard.TargetPatchInfoQueue.at(_unpacked);
}

void HotUpdateFSM_DownResources::Download() {
  if (!IsOnline()) return;
  const std::string url = HotUpdateConstant::PATCH_URL_ROOT() + TargetPatch().path + "?d=" + TargetPatch().md5;
  TesselHttpManager::Instance()->Get(url, {this, &HotUpdateFSM_DownResources::OnArchive});
}

void HotUpdateFSM_DownResources::OnArchive(Ref<HttpTransfer> www, const std::string& error) {
  if (!www || www->Body().empty()) return Fail("Load Patch File Error, errorCode:" + error);
  auto fits = std::make_shared<bool>(true);
  SimpleThreadWorker::StartWork(
      [fits, archive = www->Body(), patch = TargetPatch()] {
        *fits = DigestUtility::MD5(archive) == patch.md5;
        if (*fits) Unpack(archive, patch.baseVersion, patch.newVersion);
      },
      [fits, self = Ref(this)](bool succeeded) {
        if (self) *fits ? self->OnUnpacked(succeeded) : self->Fail("md5 not match");
      });
}

/// It stays, whatever becomes of the next: what the player has seen of it must be there without a network, too.
void HotUpdateFSM_DownResources::OnUnpacked(bool succeeded) {
  if (!succeeded) return Fail("UnZip Catch Exception");
  mFSM->BlackBoard.HotUpdateEndVersion = TargetPatch().newVersion;
  RecordVersion();
  if (++_unpacked < mFSM->BlackBoard.TargetPatchInfoQueue.size()) return Download();
  TransitionTo(UPDATE_STEP_COPY_RESOURCE_FILES);
}

}  // namespace MarlowFramework
