#include "services/reports/AnalyticsUtility.h"

#include "services/reports/standard/AnalyticsHelper.h"

namespace Tessel::Analytics {
namespace {

void Track(EEvent always, EEvent first) {
  AnalyticsHelper::TrackEvent(always);
  AnalyticsHelper::TrackEvent(first, true);
}

}  // namespace

void AnalyticsUtility::AppOpen() { Track(EEvent::app_open, EEvent::first_app_open); }
void AnalyticsUtility::AppLoad() { Track(EEvent::app_load, EEvent::first_app_load); }
void AnalyticsUtility::LoginGooglePlay() { Track(EEvent::login_google_play, EEvent::sign_up_google_play); }
void AnalyticsUtility::LoginGuest() { Track(EEvent::login_guest, EEvent::sign_up_guest); }
void AnalyticsUtility::LoginUserName() { Track(EEvent::login_username, EEvent::sign_up_username); }
void AnalyticsUtility::PlayerLevel5() { AnalyticsHelper::TrackEvent(EEvent::player_level_5); }
void AnalyticsUtility::PurchaseFail() { AnalyticsHelper::TrackEvent(EEvent::purchase_fail); }
void AnalyticsUtility::TutorialStart() { AnalyticsHelper::TrackEvent(EEvent::tutorial_start); }
void AnalyticsUtility::TutorialFinish() { AnalyticsHelper::TrackEvent(EEvent::tutorial_finish); }

void AnalyticsUtility::PurchaseSuccess(double IRRPrice, const std::string& productId, const std::string& payload) {
  AnalyticsHelper::TrackRevenue(IRRPrice, productId, payload);
  AnalyticsHelper::TrackEvent(EEvent::first_purchase, true);
}

}  // namespace Tessel::Analytics
