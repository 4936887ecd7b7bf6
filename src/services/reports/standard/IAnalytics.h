#pragma once

namespace Tessel::Analytics {

/// Don't rename these values: their names are sent to the services, and are part of the keys in the preferences.
enum class EEvent {
  app_load,
  app_open,
  first_app_load,
  first_app_open,
  first_purchase,
  login_google_play,
  login_guest,
  login_username,
  player_level_5,
  purchase_fail,
  purchase_success,
  sign_up_google_play,
  sign_up_guest,
  sign_up_username,
  tutorial_finish,
  tutorial_start
};

struct Constants {
  static constexpr const char* DefaultCurrency = "USD";
  static constexpr float IRR2USDRateForAnalytics = 1e-5f;
};

/// A service that receives the standard events.
class IAnalytics {
 public:
  virtual ~IAnalytics() = default;
  virtual void TrackEvent(EEvent eventKey) = 0;
  virtual void TrackRevenue(double price, const std::string& currency, const std::string& productId,
                            const std::string& payload) = 0;
};

}  // namespace Tessel::Analytics
