#include "services/FabricManager.h"

#include "framework/MarlowEventManager.h"
#include "framework/platform/DeviceUtility.h"
#include "framework/timers/FrameTimerWorkerComp.h"
#include "player/UserInfoManager.h"
#include "services/FirebaseManager.h"

using Tessel::Construct::UserInfoManager;

void FabricManager::Init() {
  FirebaseManager::Instance()->InitFirebase();
  MarlowFramework::MarlowEventManager::Listen(this, &FabricManager::OnTimerCrash);
}

void FabricManager::SetUDID(const std::string& playerId) { FirebaseManager::Instance()->SetUDID(playerId); }

void FabricManager::RefreshUDID() {
  const std::string& playerId = UserInfoManager::Instance()->Info.UDID();
  if (!playerId.empty()) SetUDID(playerId);
}

void FabricManager::SetDeviceId() { FirebaseManager::Instance()->SetDeviceId(DeviceUtility::GetDeviceId()); }

void FabricManager::SetKeyValue(const std::string& key, const std::string& value) {
  FirebaseManager::Instance()->SetCustomKey(key, value);
}

void FabricManager::RecordCustomException(const std::string& name, const std::string& reason,
                                          const std::string& stackTraceString) {
  FirebaseManager::Instance()->UploadData(name + "\n\n" + reason + "\n\n" + stackTraceString);
}

void FabricManager::RecordCustomException(std::exception_ptr e) { FirebaseManager::Instance()->UploadException(e); }

void FabricManager::SendCrashAndNonFatalMsg() {}

void FabricManager::OnTimerCrash(const MarlowFramework::TimerCrashEvent& crash) {
  RecordCustomException("FrameTimerWorkerComp", crash.message, "");
}
