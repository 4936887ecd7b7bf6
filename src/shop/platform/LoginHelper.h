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
  /// Always returns false.
  static bool HasLogout();
  /// Does nothing.
  static void CreateRole();
  /// Does nothing.
  static void EnterGame();
  /// Does nothing.
  static void LevelUp();
  /// Does nothing.
  static void Logout();
  /// Does nothing.
  static void OpenLoginPage();
  /// Does nothing.
  static void OpenHomePage();
  /// Does nothing.
  static void TryExit();
  /// Does nothing.
  static void ExitGame();

  static inline bool ShouldExit = false;  // if true, the back key quits the game
};

}  // namespace Tessel::Vesmer
