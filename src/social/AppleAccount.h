#pragma once
#include "social/BoundAccount.h"

class AppleAccount : public BoundAccount {
 public:
  AppleAccount() : BoundAccount(SocialAccountType::Apple) {}

 protected:
  void SignInToService(int requestNumber) override;
  void SignOutOfService() override;
  void OnBound(const Protocol::LoginResponse& answer) override;
  void OnUnbound(const Protocol::LoginResponse&, const std::string&) override {}
};
