#pragma once
#include "framework/SimpleSingleton.h"
#include "social/ISocialAccount.h"

enum class SocialAccountType { Facebook, Twitter, Apple };

/// The server finds a save by its login id: the device's, or a prefix with the player's id at an outside service.
class SocialAccountManager : public SimpleSingleton<SocialAccountManager> {
 public:
  PROPERTY Shared<ISocialAccount> FacebookAccount();
  PROPERTY Shared<ISocialAccount> AppleAccount();

  static std::string GetPrefix(SocialAccountType type);
  std::string GetSocialAccount(SocialAccountType type, const std::string& id) const;
  /// The player's id at that service; empty when he is not in by it.
  static std::string IdAt(SocialAccountType type, const std::string& loginId);
  /// The login id of the one that he is in; empty for a guest.
  static std::string AccountHere();
  bool IsBindAccount() const;
  bool IsBindFBAccount() const;
  bool IsBindAppleAccount() const;
  /// False for a guest. See ISocialAccount::Leave.
  bool LeaveAccount(const std::string& udid, const std::string& why = "");
  /// A login id is the key to its account, so logs show only its beginning.
  static std::string ForLog(const std::string& loginId);

 private:
  Shared<ISocialAccount> _facebookAccount;
  Shared<ISocialAccount> _appleAccount;
};
