#pragma once
#include "framework/Singleton.h"

namespace MarlowFramework {
class TimerCrashEvent;
}

/// Sends the player's ids and the game's errors to the crash-report service.
class FabricManager : public MarlowFramework::Singleton<FabricManager> {
 public:
  void Init();
  void SetUDID(const std::string& playerId);
  /// Sends the player's id to the service. Does nothing if the server hasn't given the player an id yet.
  void RefreshUDID();
  void SetDeviceId();
  void SetKeyValue(const std::string& key, const std::string& value);
  /// Adds an entry to the service's log.
  void RecordCustomException(const std::string& name, const std::string& reason, const std::string& stackTraceString);
  /// Creates a separate error report.
  void RecordCustomException(std::exception_ptr e);
  /// Does nothing.
  void SendCrashAndNonFatalMsg();

 private:
  void OnTimerCrash(const MarlowFramework::TimerCrashEvent& crash);
};
