#include "social/FacebookAccount.h"

#include "LoginAccount.pb.h"
#include "framework/clock/TimeUtility.h"
#include "player/UserInfoManager.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/UPTraceAnalysisManager.h"
#include "social/FacebookManager.h"

namespace {

Ref<FacebookManager> Service() { return FacebookManager::Instance(); }

}  // namespace

void FacebookAccount::SignIn(int asked) {
  Service()->FbLogout();  // whoever has failed, or was cut off, may have been somebody else
  SensorsAnalysisManager::Instance()->FacebookLoginStart();
  Service()->FbLogin(
      [self = Ref(this)](const SocialToken& token) {
        if (!self) return;
        SensorsAnalysisManager::Instance()->FacebookLoginSuccess();
        Service()->SetFacebookId(token.user);
        self->Bind(token.user, token.text);
      },
      [self = Ref(this), asked](bool isCancel, const std::string& errorInfo) {
        if (self) self->Fail(asked, isCancel, errorInfo);
      });
}

void FacebookAccount::ReportFailure(bool isCancel, const std::string& errorInfo) {
  SensorsAnalysisManager::Instance()->FacebookLoginFail(isCancel, errorInfo);
}

void FacebookAccount::SignOut() {
  SensorsAnalysisManager::Instance()->FacebookLogout();
  Service()->FbLogout();
}

void FacebookAccount::OnBound(const Protocol::LoginResponse& answer) {
  UserInfo& info = Tessel::Construct::UserInfoManager::Instance()->Info;
  if (info.BindFBTime <= TimeUtility::DAY_TO_SECOND) {  // the first time stays
    info.BindFBTime = TimeUtility::GetTimeStamp();
    info.SaveBindFBTime();
  }
  Service()->LoadAllFriendsData();
  Remember(answer);
  if (Service()->CanGetBonus()) Service()->SetIsBonusDue(true);  // he may have to choose a save first
}

void FacebookAccount::OnUnbound(const Protocol::LoginResponse& answer) {
  Service()->ForgetPlayer();
  Service()->ClearFriendsData();
  Remember(answer);
}

void FacebookAccount::Remember(const Protocol::LoginResponse& answer) {
  Service()->RewardId = answer.fbid();
  UPTraceAnalysisManager::FBLogin(Service()->FacebookId());
  SensorsAnalysisManager::Instance()->UpdateFBProfileInfo();
}
