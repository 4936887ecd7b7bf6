#include "content/updates/HotUpdateFSM_DownloadVersion.h"

#include "config/CSVReader.h"
#include "content/HotUpdateConstant.h"
#include "content/updates/HotUpdateManager.h"
#include "engine/files/Signatures.h"
#include "engine/files/text/Text.h"
#include "framework/clock/TimeUtility.h"
#include "net/TesselHttpManager.h"

namespace MarlowFramework {
namespace {

using enum EUpdateStep;
using Patches = TamberUtils::Rows<HotUpdateVersionFileData>;

Patches Parse(const Bytes& list) try {
  return TamberUtils::CSVReader::ParseCSVFileWithContent<HotUpdateVersionFileData>(
      std::string(list.begin(), list.end()), 0, HotUpdateConstant::REVISION_FILE_NAME);
} catch (const std::exception&) {
  return {};
}

/// The patch that leads farthest from this version, of equal ones the last. One that leads back is none.
const HotUpdateVersionFileData* NextPatch(const Patches& patches, GameVersion base, IHotUpdateController& controller) {
  const HotUpdateVersionFileData* best = nullptr;
  for (const auto& patch : patches) {
    if (patch->baseVersion != base || patch->newVersion <= base || !controller.NeedPatch(*patch)) continue;
    if (!best || patch->newVersion >= best->newVersion) best = patch.get();
  }
  return best;
}

}  // namespace

HotUpdateFSM_DownloadVersion::HotUpdateFSM_DownloadVersion(HotUpdateFSM& machine)
    : HotUpdateFSMBase(machine, UPDATE_STEP_DOWN_VERSION_FILE, 25) {}

void HotUpdateFSM_DownloadVersion::DoBeforeEntering(IFSMHost* host) {
  HotUpdateFSMBase::DoBeforeEntering(host);
  if (!IsOnline()) return;
  _query = "?t=" + ToText(TimeUtility::GetTimeStamp());
  TesselHttpManager::Instance()->Get(HotUpdateConstant::PATCH_VERSION_FILE_URL() + _query,
                                     {this, &HotUpdateFSM_DownloadVersion::OnList});
}

void HotUpdateFSM_DownloadVersion::OnList(Ref<HttpTransfer> www, const std::string& error) {
  if (!www) return FailRequest(error);
  _list = www->Body();
  TesselHttpManager::Instance()->Get(
      HotUpdateConstant::PATCH_VERSION_FILE_URL() + HotUpdateConstant::SIGNATURE_ENDING + _query,
      {this, &HotUpdateFSM_DownloadVersion::OnSignature});
}

void HotUpdateFSM_DownloadVersion::OnSignature(Ref<HttpTransfer> www, const std::string& error) {
  if (!www) return FailRequest(error);
  if (!Signatures::Fits(HotUpdateConstant::PUBLIC_KEY(), _list, www->Body()))
    return FailRequest("the signature does not fit");
  ReadList();
}

void HotUpdateFSM_DownloadVersion::FailRequest(const std::string& error) {
  Fail("GetRevision Error errorCode:" + error);
}

void HotUpdateFSM_DownloadVersion::ReadList() {
  const Patches patches = Parse(_list);
  if (patches.empty()) return Fail("No Revision File");
  Ref<HotUpdateManager> manager = HotUpdateManager::Instance();
  auto& chain = mFSM->BlackBoard.TargetPatchInfoQueue;
  GameVersion reached = manager->currentVersion;
  while (const HotUpdateVersionFileData* next = NextPatch(patches, reached, *manager->Controller)) {
    chain.push_back(*next);
    reached = next->newVersion;
  }
  if (chain.empty()) return TransitionTo(UPDATE_STEP_FINISHED);
  manager->Controller->OnGetVersionInfoDone();
  TransitionTo(UPDATE_STEP_DOWN_RESOURCE_FILES);
}

}  // namespace MarlowFramework
