#include "services/reports/AnalyticsUtility.h"

#include "services/reports/standard/AnalyticsHelper.h"

namespace Tessel::Analytics {
namespace {

void TrackWithFirstTimeEvent(EEvent always, EEvent first) {
  AnalyticsHelper::TrackEvent(always);
  AnalyticsHelper::TrackEvent(first, true);
}

}  // namespace

void AnalyticsUtility::AppOpen() { TrackWithFirstTimeEvent(EEvent::app_open, EEvent::first_app_open); }
void AnalyticsUtility::AppLoad() { TrackWithFirstTimeEvent(EEvent::app_load, EEvent::first_app_load); }
void AnalyticsUtility::LoginGooglePlay() {
  TrackWithFirstTimeEvent(EEvent::login_google_play, EEvent::sign_up_google_play);
}
void AnalyticsUtility::LoginGuest() { TrackWithFirstTimeEvent(EEvent::login_guest, EEvent::sign_up_guest); }
void AnalyticsUtility::LoginUserName() { TrackWithFirstTimeEvent(EEvent::login_username, EEvent::sign_up_username); }
void AnalyticsUtility::PlayerLevel5() { AnalyticsHelper::TrackEvent(EEvent::player_level_5); }
void AnalyticsUtility::PurchaseFail() { AnalyticsHelper::TrackEvent(EEvent::purchase_fail); }
void AnalyticsUtility::TutorialStart() { AnalyticsHelper::TrackEvent(EEvent::tutorial_start); }
void AnalyticsUtility::TutorialFinish() { AnalyticsHelper::TrackEvent(EEvent::tutorial_finish); }

void AnalyticsUtility::PurchaseSuccess(double IRRPrice, const std::string& productId, const std::string& payload) {
  AnalyticsHelper::TrackRevenue(IRRPrice, productId, payload);
  AnalyticsHelper::TrackEvent(EEvent::first_purchase, true);
}

}  // namespace Tessel::Analytics
