#pragma once
#include "engine/script/ScriptTable.h"
#include "services/ads/ADKinds.h"

namespace Tessel::Advertisement {

/// Base class of the ad networks. A network shows rewarded videos and reports their events to ADSystemManager. This
/// class itself never has a video.
class IADSystem : public Tracked {
 public:
  virtual void InitAdSDK();
  /// Returns the settings of a kind of video: those of the game, unless the network has its own.
  virtual ScriptTable GetAbtConfig(E_ADType type);
  /// Returns true if a video can be shown now. May also request the next video.
  virtual bool IsRewardedVideoReady(const std::string& placement);
  virtual void ShowRewardedVideo(const std::string& placement);
  virtual void RequestRewardedVideo(const std::string& placement);

 protected:
  /// A minimum interval between two requests. It compares times and doesn't use a timer: leaving a level cancels
  /// timers, and no video would be requested after that.
  class Cooldown {
   public:
    /// Starts the interval. Returns false if the previous interval isn't over yet.
    bool Begin();

   private:
    static constexpr float Seconds = 5;
    std::optional<double> _lastStart;
  };
  static void ShowFailureTip();
};

}  // namespace Tessel::Advertisement
