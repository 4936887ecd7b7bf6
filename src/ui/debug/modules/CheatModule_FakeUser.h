#pragma once
#include "ui/debug/CheatTask.h"

class CheatManager;

/// Plays as another player, or as oneself again. Both wipe what the device holds of the player and end the game: the
/// next start fetches the other's save.
class CheatModule_FakeUser {
 public:
  /// Players' editions have no such tool.
  static void Init(Ref<CheatManager> manager);
  /// The rows of the tool, for the testers' script.
  static void AddTasks(Ref<CheatManager> manager);

  /// The first reason against it is logged, and nothing happens.
  static void Switch(Ref<CheatTask> task);
  static void Reset(Ref<CheatTask> task);
  static void ClearLocalData();
  static void CloseApp();

  static inline std::string gameServer, payServer, loginId, deviceId;
  static inline bool enabled = false;

 private:
  /// Why these values cannot be taken; empty when they can.
  static std::string Fault();
};
