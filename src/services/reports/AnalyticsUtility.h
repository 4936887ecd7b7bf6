#pragma once

namespace Tessel::Analytics {

/// The standard moments of a player's life. Where a first time has an event of its own, that one follows.
class AnalyticsUtility {
 public:
  static void AppOpen();
  static void AppLoad();
  static void LoginGooglePlay();
  static void LoginGuest();
  static void LoginUserName();
  static void PlayerLevel5();
  static void PurchaseFail();
  static void PurchaseSuccess(double IRRPrice, const std::string& productId, const std::string& payload);
  static void TutorialStart();
  static void TutorialFinish();
};

}  // namespace Tessel::Analytics
