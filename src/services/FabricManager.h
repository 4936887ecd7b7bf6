#pragma once
#include "framework/Singleton.h"

/// Through this the game tells the crash reports who plays and what went wrong.
class FabricManager : public MarlowFramework::Singleton<FabricManager> {
 public:
  void Init();
  void SetUDID(const std::string& udid);
  void RefreshUDID();
  void SetDeviceId();
  void SetKeyValue(const std::string& key, const std::string& value);
  /// One line of the service's log.
  void RecordCustomException(const std::string& name, const std::string& reason, const std::string& stackTraceString);
  /// A record of its own.
  void RecordCustomException(std::exception_ptr e);
  void SendCrashAndNonFatalMsg();
};
