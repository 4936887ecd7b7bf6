#pragma once
#include "framework/SimpleSingleton.h"

namespace Protocol {
class LoginResponse;
}

/// The login step of the loading, which waits until IsDownloading is false again: with an answer or without.
class LoginManager : public SimpleSingleton<LoginManager> {
 public:
  void Login();
  void FinishDownloading(Shared<const Protocol::LoginResponse> response);

  bool IsDownloading = false;
};
