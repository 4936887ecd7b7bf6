#include "services/reports/standard/AdjustWrapper.h"

#include "engine/devices/ReportClient.h"

namespace Tessel::Analytics::AdjustSDK {
namespace {

const Table<EEvent, std::string> tokenMap = {
    {EEvent::app_load, "t2kq9w"},       {EEvent::app_open, "bu5dxe"},         {EEvent::first_app_load, "m8rvya"},
    {EEvent::first_app_open, "w3jzpu"}, {EEvent::first_purchase, "xk7tbe"},   {EEvent::login_google_play, "y9ucqa"},
    {EEvent::login_guest, "pq4mte"},    {EEvent::login_username, "rb2wxk"},   {EEvent::player_level_5, "e8ynzu"},
    {EEvent::purchase_fail, "u6dqwb"},  {EEvent::purchase_success, "k4tmxy"}, {EEvent::sign_up_google_play, "d9wuje"},
    {EEvent::sign_up_guest, "s7bqzk"},  {EEvent::sign_up_username, "j5xeyw"}, {EEvent::tutorial_finish, "a3umkt"},
    {EEvent::tutorial_start, "v8jdsq"},
};

void Track(EEvent event, Json::Members more = {}) {
  const std::string* token = tokenMap.Find(event);
  if (!token) return;
  more.insert(more.begin(), {"token", *token});
  ReportClient("Adjust").Call("trackEvent", std::move(more));
}

}  // namespace

void AdjustWrapper::TrackEvent(EEvent eventKey) { Track(eventKey); }

void AdjustWrapper::TrackRevenue(double price, const std::string& currency, const std::string& productId,
                                 const std::string& payload) {
  Track(EEvent::purchase_success,
        {{"revenue", price}, {"currency", currency}, {"productId", productId}, {"payload", payload}});
}

}  // namespace Tessel::Analytics::AdjustSDK
