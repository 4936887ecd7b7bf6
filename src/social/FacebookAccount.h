#pragma once
#include "social/BoundAccount.h"

class FacebookAccount : public BoundAccount {
 public:
  FacebookAccount() : BoundAccount(SocialAccountType::Facebook) {}

 protected:
  void SignInToService(int requestNumber) override;
  void SignOutOfService() override;
  void OnBound(const Protocol::LoginResponse& answer) override;
  void OnUnbound(const Protocol::LoginResponse& answer, const std::string& left) override;

 private:
  void ReportFailure(bool isCancel, const std::string& errorInfo) override;
  void ReportLogout() override;
  void SetRewardIdAndReportLogin(const Protocol::LoginResponse& answer, const std::string& loginId);
};
