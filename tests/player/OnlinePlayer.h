#pragma once
#include "framework/platform/GameSetting.h"
#include "net/Server.h"
#include "player/Player.h"

/// A player with a sample server of his own.
class OnlinePlayerTest : public WithPlayer<ServerTest> {
 protected:
  void Start() override {
    WithPlayer::Start();
    GameSetting::Instance()->IsNetworkAvailable = true;
  }
  /// Until every request is answered.
  void Settle();
};
