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
  void FinishDownloading(Shared<const Protocol::LoginResponse> response);

  bool IsDownloading = false;
};
