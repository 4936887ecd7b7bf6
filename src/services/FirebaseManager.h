#pragma once
#include "framework/Singleton.h"

/// Starts the crash-report service and sends data to it. Data that is sent before the service is ready is lost.
class FirebaseManager : public MarlowFramework::Singleton<FirebaseManager> {
 public:
  /// Can be called on every thread.
  PROPERTY static bool firebaseInitialized() { return _ready; }
  static inline int maxLogSize = 16382;  // maximum length of a message, in UTF-16 code units

  void InitFirebase();
  void InitUserData();
  /// Adds test buttons to the debug window. Only the first call has an effect.
  void InitCheatTools();

  void SetCustomKey(const std::string& key, const std::string& value);
  void SetUDID(const std::string& playerId);
  void SetDeviceId(const std::string& deviceId);
  void UploadData(const std::string& message);
  /// Messages that are too long for the service are cut. Can be called on every thread.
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
