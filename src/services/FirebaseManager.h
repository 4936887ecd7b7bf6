#pragma once
#include "framework/Singleton.h"

/// The crash-report service: started here, and passed on to only while it is ready. What is set before is lost.
class FirebaseManager : public MarlowFramework::Singleton<FirebaseManager> {
 public:
  /// Free on every thread.
  PROPERTY static bool firebaseInitialized() { return _ready; }
  static inline int maxLogSize = 16382;  // UTF-16 units

  void InitFirebase();
  void InitUserData();
  /// Adds the debug panel's buttons, once.
  void InitCheatTools();

  void SetCustomKey(const std::string& key, const std::string& value);
  void SetUDID(const std::string& udid);
  void SetDeviceId(const std::string& deviceId);
  void UploadData(const std::string& message);
  /// Cut to the service's greatest length. Free on every thread.
  static void UploadMsgStatic(const std::string& message);
  void UploadException(std::exception_ptr e);

  std::string dependencyStatus = "UnavailableOther";

 protected:
  void OnQuit() override;

 private:
  void OnDependenciesChecked(std::string status);

  static inline std::atomic<bool> _ready = false;
  bool isCheatToolsReady = false;
};
