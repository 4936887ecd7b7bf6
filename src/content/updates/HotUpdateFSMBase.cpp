#include "content/updates/HotUpdateFSMBase.h"

#include "content/HotUpdateConstant.h"
#include "content/HotUpdateTool.h"
#include "content/updates/HotUpdateManager.h"
#include "engine/files/text/Text.h"
#include "net/NetworkUtility.h"
#include "services/reports/SensorsAnalysisManager.h"

namespace MarlowFramework {

using enum EUpdateStep;

HotUpdateFSMBase::HotUpdateFSMBase(HotUpdateFSM& machine, EUpdateStep step, int progress)
    : mFSM(&machine), _step(step), _progress(progress) {}

int HotUpdateFSMBase::GetUniqueId() const { return static_cast<int>(_step); }

void HotUpdateFSMBase::DoBeforeEntering(IFSMHost*) {
  SensorsAnalysisManager::Instance()->HotUpdateStateChange(ToText(_step));
  HotUpdateManager::Instance()->OnDownLoadPatchProgress(_progress);
}

void HotUpdateFSMBase::TransitionTo(EUpdateStep step) { mFSM->TransitionTo(step); }

void HotUpdateFSMBase::Fail(const std::string& reason) {
  Log::Warning("{} {}", HotUpdateConstant::HOTUPDATE_LOG_TAG, reason);
  SensorsAnalysisManager::Instance()->HotUpdateFail(ToText(_step), reason);
  TransitionTo(UPDATE_STEP_FAIL);
}

bool HotUpdateFSMBase::CheckOnlineOrFail() {
  const bool online = NetworkUtility::IsConnectInternet();
  if (!online) Fail("No Internet");
  return online;
}

void HotUpdateFSMBase::RecordVersion() {
  GameVersion& version = HotUpdateManager::Instance()->currentVersion;
  if (mFSM->BlackBoard.HotUpdateEndVersion <= version) return;
  version = mFSM->BlackBoard.HotUpdateEndVersion;
  version.Save();
}

HotUpdateFSM_Init::HotUpdateFSM_Init(HotUpdateFSM& machine) : HotUpdateFSMBase(machine, UPDATE_STEP_INIT, 10) {}

void HotUpdateFSM_Init::Reason(IFSMHost*) {
  TransitionTo(NetworkUtility::IsConnectInternet() ? UPDATE_STEP_DOWN_VERSION_FILE : UPDATE_STEP_FINISHED);
}

HotUpdateFSM_OverrideVersion::HotUpdateFSM_OverrideVersion(HotUpdateFSM& machine)
    : HotUpdateFSMBase(machine, UPDATE_STEP_COPY_RESOURCE_FILES, 80) {}

void HotUpdateFSM_OverrideVersion::Reason(IFSMHost*) {
  RecordVersion();
  mFSM->BlackBoard.IsUpToDate = true;
  TransitionTo(UPDATE_STEP_FINISHED);
}

HotUpdateFSM_Finish::HotUpdateFSM_Finish(HotUpdateFSM& machine) : HotUpdateFSMBase(machine, UPDATE_STEP_FINISHED, 99) {}

void HotUpdateFSM_Finish::DoBeforeEntering(IFSMHost* host) {
  HotUpdateFSMBase::DoBeforeEntering(host);
  Ref<HotUpdateManager> manager = HotUpdateManager::Instance();
  Ref<IHotUpdateController> controller = manager->Controller;
  std::vector<HotUpdateVersionPatchData> entries;
  for (const HotUpdateVersionFileData& patch : mFSM->BlackBoard.TargetPatchInfoQueue)
    if (patch.newVersion <= mFSM->BlackBoard.HotUpdateEndVersion)
      std::ranges::move(HotUpdateTool::BuildPatchList(patch.newVersion.GetPatchFolder()), std::back_inserter(entries));
  controller->AddPatchData(entries);
  controller->OnPatchDone();
}

HotUpdateFSM_Fail::HotUpdateFSM_Fail(HotUpdateFSM& machine) : HotUpdateFSMBase(machine, UPDATE_STEP_FAIL, 80) {}

void HotUpdateFSM_Fail::Reason(IFSMHost*) { TransitionTo(UPDATE_STEP_FINISHED); }

}  // namespace MarlowFramework
