#pragma once
#include "framework/MarlowGameEvent.h"

namespace Tessel::Vesmer {

/// The publisher's account. This edition has none: the login ends at once, and the rest does nothing.
class LoginHelper {
 public:
  class LoginEndEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit LoginEndEvent(bool success) : isSuccess(success) {}
    bool isSuccess;
  };

  /// Raises LoginEndEvent inside the call.
  static void Login();
  /// Unix seconds of the device's clock.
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

  static inline bool ShouldExit = false;  // the back key's handler quits when it finds this set
};

}  // namespace Tessel::Vesmer
