#include "social/SocialAccountManager.h"

#include "engine/files/text/Text.h"
#include "player/UserInfoManager.h"
#include "social/AppleAccount.h"
#include "social/FacebookAccount.h"

using Tessel::Construct::UserInfoManager;

namespace {

Ref<UserInfoManager> LogAndGetPlayer(const char* question) {
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  Log::Info("[SocialAccount] {} LoginID: {}", question, SocialAccountManager::ShortenForLog(player->Info.LoginId));
  return player;
}

}  // namespace

Shared<ISocialAccount> SocialAccountManager::FacebookAccount() {
  if (!_facebookAccount) _facebookAccount = std::make_shared<::FacebookAccount>();
  return _facebookAccount;
}

Shared<ISocialAccount> SocialAccountManager::AppleAccount() {
  if (!_appleAccount) _appleAccount = std::make_shared<::AppleAccount>();
  return _appleAccount;
}

std::string SocialAccountManager::GetPrefix(SocialAccountType type) {
  return type == SocialAccountType::Facebook ? "fb_" : type == SocialAccountType::Apple ? "ap_" : "";
}

std::string SocialAccountManager::GetSocialAccount(SocialAccountType type, const std::string& id) const {
  return GetPrefix(type) + id;
}

std::string SocialAccountManager::ExtractServiceId(SocialAccountType type, const std::string& loginId) {
  const std::string prefix = GetPrefix(type);
  return loginId.starts_with(prefix) ? loginId.substr(prefix.size()) : "";
}

std::string SocialAccountManager::BoundLoginId() {
  const Ref<UserInfoManager> player = UserInfoManager::Instance();
  return player->HasBindFacebook() || player->HasBindApple() ? player->Info.LoginId : "";
}

bool SocialAccountManager::IsBindAccount() const {
  Ref<UserInfoManager> player = LogAndGetPlayer("IsBindAccount");
  return player->HasBindFacebook() || player->HasBindApple();
}

bool SocialAccountManager::IsBindFBAccount() const { return LogAndGetPlayer("IsBindFBAccount")->HasBindFacebook(); }

bool SocialAccountManager::IsBindAppleAccount() const { return LogAndGetPlayer("IsBindAppleAccount")->HasBindApple(); }

bool SocialAccountManager::SignOutLocally(const std::string& guestUdid, const std::string& reasonTextId) {
  if (!IsBindAccount()) return false;
  (IsBindFBAccount() ? FacebookAccount() : AppleAccount())->SignOutLocally(guestUdid, reasonTextId);
  return true;
}

std::string SocialAccountManager::ShortenForLog(const std::string& loginId) {
  return TruncateToUtf16Length(loginId, 6) + "…";
}
