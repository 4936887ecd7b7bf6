#pragma once
#include "framework/SimpleSingleton.h"

namespace Protocol {
class LoginResponse;
}

/// Logs the player in while the game is loading. The loading screen waits until IsDownloading is false again, which
/// also happens if the server doesn't answer.
class LoginManager : public SimpleSingleton<LoginManager> {
 public:
  void Login();
  /// Called when the download of the player's save has ended, even if it has failed.
  void FinishDownloading(Shared<const Protocol::LoginResponse> response);

  bool IsDownloading = false;
};
