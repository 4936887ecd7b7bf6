#pragma once
#include "framework/SimpleSingleton.h"

/// Lets a tester play as another player.
class FakeUserSetting : public SimpleSingleton<FakeUserSetting> {
 public:
  /// The operations that change nothing on the server.
  static inline const std::vector<std::string> NetOpWhiteList = {"fetchMail", "getGeneralsettings", "fetchUserData",
                                                                 "checkgameversion"};
  // TODO: the switch of the debug panel, from the device's store.
  PROPERTY bool Enabled() const { return false; }
};
