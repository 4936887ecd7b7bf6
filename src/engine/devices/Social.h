#pragma once
#include "engine/core/Callback.h"

namespace engine {

/// The service through which players find their friends.
class Social {
 public:
  /// `done` comes on failure too; IsSetUp tells. `shown` hears false when a window of the service hides the game, and
  /// true when it is gone.
  static void SetUp(Callback<void()> done, Callback<void(bool)> shown = {});
  static bool IsSetUp();
  /// Tells the service that the game is in use.
  static void TellActive();

  /// Forgets everything with the application.
  static void Clear();
};

}  // namespace engine
