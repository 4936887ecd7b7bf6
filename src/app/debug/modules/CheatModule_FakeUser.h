#pragma once
#include "app/debug/CheatTask.h"

class CheatManager;

/// Lets a tester play with another player's account, or with their own account again. Both actions delete the local
/// data of the player and quit the game. The next start then loads the save of the chosen account.
class CheatModule_FakeUser {
 public:
  /// Does nothing: only editions for testers have this tool.
  static void Init(Ref<CheatManager> manager);
  /// Adds the controls of this tool. Called by the testers' script.
  static void AddTasks(Ref<CheatManager> manager);

  /// Switches to the account that the tester has entered. If one of the values is invalid, logs the reason and does
  /// nothing.
  /// Otherwise deletes the local data and quits the game, so that the next start uses the new account.
  static void SwitchAccount(Ref<CheatTask> task);
  /// Returns to the tester's own account: deletes the local data, and quits the game.
  static void Reset(Ref<CheatTask> task);
  static void ClearLocalData();
  static void CloseApp();

  static inline std::string gameServer, payServer, loginId, deviceId;
  static inline bool enabled = false;

 private:
  /// Returns why the entered values are invalid, or an empty text if they are valid.
  static std::string Fault();
};
