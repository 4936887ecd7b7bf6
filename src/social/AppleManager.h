#pragma once
#include "engine/files/Preferences.h"
#include "framework/SimpleSingleton.h"

/// Sign in with Apple. This edition of the game doesn't support it, and only reads what another edition has stored on
/// the device.
class AppleManager : public SimpleSingleton<AppleManager> {
 public:
  static constexpr const char* AppleUserIdKey = "AppleUserId";

  static bool IsSupported() { return false; }
  void Login(Callback<void()>, Callback<void(std::string)> onLoginFailed) { onLoginFailed("not supported"); }
  void Logout() {}

  PROPERTY static std::string StoredAppleUserId() { return Preferences::GetText(AppleUserIdKey); }
  PROPERTY static std::string StoredAppleUserFullName() {
    return Preferences::GetText(GetAppleUserFullNameKey(StoredAppleUserId()));
  }
  PROPERTY static std::string StoredAppleUserEmail() {
    return Preferences::GetText(GetAppleUserEmailKey(StoredAppleUserId()));
  }
  static std::string GetAppleUserFullNameKey(const std::string& appleUserId) {
    return "AppleUserFullName_" + appleUserId;
  }
  static std::string GetAppleUserEmailKey(const std::string& appleUserId) { return "AppleUserEmail_" + appleUserId; }
};
