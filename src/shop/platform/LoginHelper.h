#pragma once
#include "framework/MarlowGameEvent.h"

namespace Tessel::Vesmer {

/// The player's account with the publisher. This edition of the game has none, so Login() fails immediately and the
/// other functions do nothing.
class LoginHelper {
 public:
  class LoginEndEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit LoginEndEvent(bool success) : isSuccess(success) {}
    bool isSuccess;
  };

  /// Raises LoginEndEvent synchronously.
  static void Login();
  /// Returns the time of the device in Unix seconds.
  static std::string getTimeSpan();
  static bool HasLogout();
  static void CreateRole();
  static void EnterGame();
  static void LevelUp();
  static void Logout();
  static void OpenLoginPage();
  static void OpenHomePage();
  static void TryExit();
  static void ExitGame();

  static inline bool ShouldExit = false;  // if true, the back key quits the game
};

}  // namespace Tessel::Vesmer
