#pragma once
#include "engine/script/ScriptTable.h"
#include "services/ads/ADKinds.h"

namespace Tessel::Advertisement {

/// A network that brings videos for a reward, and tells ADSystemManager what becomes of them. What it does not answer
/// for itself is as with a network that has none.
class IADSystem : public Tracked {
 public:
  virtual void InitAdSDK();
  /// How the kind is offered: by the game's own settings, unless the network has others.
  virtual ScriptTable GetAbtConfig(E_ADType type);
  /// To ask can send a request for the next video.
  virtual bool IsRewardedVideoReady(const std::string& placement);
  virtual void ShowRewardedVideo(const std::string& placement);
  virtual void RequestRewardedVideo(const std::string& placement);

 protected:
  /// A pause between two requests. It compares times: leaving a level would drop a timer, and with it all videos.
  class Pause {
   public:
    /// False while one runs; else the next one begins.
    bool Begin();

   private:
    static constexpr float Seconds = 5;
    std::optional<double> _began;
  };
  static void TellFailure();
};

}  // namespace Tessel::Advertisement
