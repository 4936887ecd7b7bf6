#pragma once
#include "engine/script/ScriptTable.h"
#include "services/ads/ADKinds.h"

namespace Tessel::Advertisement {

/// A network that brings videos for a reward. It tells ADSystemManager what becomes of them.
class IADSystem : public Tracked {
 public:
  virtual void InitAdSDK() = 0;
  /// What the network's own settings say of the kind.
  virtual ScriptTable GetAbtConfig(E_ADType type) = 0;
  /// To ask can send a request for the next video.
  virtual bool IsRewardedVideoReady(const std::string& placement) = 0;
  virtual void ShowRewardedVideo(const std::string& placement) = 0;
  virtual void RequestRewardedVideo(const std::string& placement) = 0;

 protected:
  /// A pause between two requests. It compares times: leaving a level would drop a timer, and with it all videos.
  class Pause {
   public:
    /// False while one runs; else the next one begins.
    bool Begin();

   private:
    static constexpr float Seconds = 5;
    std::optional<float> _began;
  };
  static void TellFailure();
};

}  // namespace Tessel::Advertisement
