#pragma once
#include "framework/SimpleSingleton.h"
#include "social/ISocialAccount.h"

enum class SocialAccountType { Facebook, Twitter, Apple };

/// Manages the accounts that a save can be bound to. The server identifies a save by its login id. For a guest this is
/// the id of the device; for an account, it is a prefix and the player's id at the service, such as "fb_123".
class SocialAccountManager : public SimpleSingleton<SocialAccountManager> {
 public:
  PROPERTY Shared<ISocialAccount> FacebookAccount();
  PROPERTY Shared<ISocialAccount> AppleAccount();

  static std::string GetPrefix(SocialAccountType type);
  /// Returns the login id of an account, for example "fb_123".
  std::string GetSocialAccount(SocialAccountType type, const std::string& id) const;
  /// Returns the player's id at this service. Empty if the login id belongs to a guest or to another service.
  static std::string ExtractServiceId(SocialAccountType type, const std::string& loginId);
  /// Returns the login id of the account that the save is bound to; empty for a guest.
  static std::string BoundLoginId();
  bool IsBindAccount() const;
  bool IsBindFBAccount() const;
  bool IsBindAppleAccount() const;
  /// Calls ISocialAccount::SignOutLocally() for the current account. Returns false for a guest.
  bool SignOutLocally(const std::string& guestUdid, const std::string& reasonTextId = "");
  /// Returns the beginning of a login id, for logs. The whole id would give access to the account.
  static std::string ShortenForLog(const std::string& loginId);

 private:
  Shared<ISocialAccount> _facebookAccount;
  Shared<ISocialAccount> _appleAccount;
};
