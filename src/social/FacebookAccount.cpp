#include "social/FacebookAccount.h"

#include "LoginAccount.pb.h"
#include "framework/clock/TimeUtility.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/UPTraceAnalysisManager.h"
#include "social/FacebookManager.h"

namespace {

constexpr int LongestWayBack = 5 * 60;                            // in seconds, with a start of the game
const TamberUtils::StoredValue<int> WentOut{"FB_SIGN_IN_BEGUN"};  // to the service's dialog; 0 once he is back

/// A small phone ends the game behind that dialog, and would do so behind the next one, too.
bool WasJustCutOff() { return std::abs(TimeUtility::GetTimeStamp() - WentOut.Read()) < LongestWayBack; }

void NoteDialog(int since) {
  WentOut.Save(since);
  TamberUtils::TamberPlayerPref::Flush();
}

Ref<FacebookManager> Service() { return FacebookManager::Instance(); }

}  // namespace

void FacebookAccount::SignIn(int asked) {
  if (!WasJustCutOff()) Service()->FbLogout();  // whoever tried it before may have been somebody else
  NoteDialog(TimeUtility::GetTimeStamp());
  SensorsAnalysisManager::Instance()->FacebookLoginStart();
  Service()->FbLogin(
      [self = Ref(this)](const SocialToken& token) {
        NoteDialog(0);
        if (!self) return;
        SensorsAnalysisManager::Instance()->FacebookLoginSuccess();
        Service()->SetFacebookId(token.user);
        self->Bind(token.user, token.text);
      },
      [self = Ref(this), asked](bool isCancel, const std::string& errorInfo) {
        NoteDialog(0);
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
