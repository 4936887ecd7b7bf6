#include "services/FirebaseManager.h"

#include "app/debug/CheatManager.h"
#include "engine/devices/CrashReports.h"
#include "engine/files/text/Text.h"
#include "framework/platform/DeviceUtility.h"
#include "player/UserInfoManager.h"

using Tessel::Construct::UserInfoManager;

void FirebaseManager::InitFirebase() {
  if (!UserInfoManager::Instance()->Info.WillUseFirebase()) return;
  InitCheatTools();
  CrashReports::Start({this, &FirebaseManager::OnDependenciesChecked});
}

void FirebaseManager::OnDependenciesChecked(std::string status) {
  dependencyStatus = status;
  if (status != "Available") {
    Log::Error("Could not resolve all Firebase dependencies: {0}", status);
    return;
  }
  _ready = true;
  Log::Info("----- Firebase is Ready -----");
  InitUserData();
}

/// `_ready` is static. It is reset here and not in a destructor, because duplicates of this manager are destroyed while
/// the service is running.
void FirebaseManager::OnQuit() {
  Singleton::OnQuit();
  _ready = false;
}

void FirebaseManager::InitUserData() {
  SetCustomKey("GameMode", "RELEASE");
  SetDeviceId(DeviceUtility::GetDeviceId());
  SetUDID(UserInfoManager::Instance()->Info.UDID());
}

void FirebaseManager::InitCheatTools() {
  if (std::exchange(isCheatToolsReady, true)) return;
  CheatManager::Instance()
      ->AddMainTask("Misc/Firebase")
      ->AppendButton("被动捕获",
                     [](Ref<CheatTask>) {
                       Log::Info("试图捕获一个平台异常");
                       throw std::logic_error("Uncaught exception created from UI.");
                     })
      ->AppendButton(
          "主动捕获",
          [](Ref<CheatTask>) {
            Log::Info("主动上传一个异常");
            Instance()->UploadException(std::make_exception_ptr(std::logic_error("This exception should be caught")));
          })
      ->AppendButton("上传log", [](Ref<CheatTask>) {
        Log::Info("上传一个日志");
        UploadMsgStatic("For test message!!");
      });
}

void FirebaseManager::SetCustomKey(const std::string& key, const std::string& value) {
  if (_ready) CrashReports::SetKey(key, value);
}

void FirebaseManager::SetUDID(const std::string& playerId) {
  if (!_ready) return;
  CrashReports::SetUserId(playerId);
  SetCustomKey("UDID", playerId);
}

void FirebaseManager::SetDeviceId(const std::string& deviceId) { SetCustomKey("Device Id", deviceId); }

void FirebaseManager::UploadData(const std::string& message) { UploadMsgStatic(message); }

void FirebaseManager::UploadMsgStatic(const std::string& message) {
  if (_ready) CrashReports::Log(TruncateToUtf16Length(message, maxLogSize));
}

void FirebaseManager::UploadException(std::exception_ptr e) {
  if (!_ready) return;
  try {
    std::rethrow_exception(e);
  } catch (...) {
    CaughtError error("FirebaseManager");
    CrashReports::Record(error.name, error.reason, error.stack);
  }
}
