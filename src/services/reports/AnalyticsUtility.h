#pragma once

namespace Tessel::Analytics {

/// Reports the standard events, such as logins and purchases. Some functions also report a second event, such as
/// `first_purchase`, but only once on each device.
class AnalyticsUtility {
 public:
  static void AppOpen();
  static void AppLoad();
  static void LoginGooglePlay();
  static void LoginGuest();
  /// Reports that the player has signed in with an account, not as a guest. Doesn't report the name.
  static void LoginUserName();
  static void PlayerLevel5();
  static void PurchaseFail();
  static void PurchaseSuccess(double IRRPrice, const std::string& productId, const std::string& payload);
  static void TutorialStart();
  static void TutorialFinish();
};

}  // namespace Tessel::Analytics
