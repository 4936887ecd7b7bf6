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
  static void BeDevice(const std::string& id);
  /// He lays this device aside for another one of his, on which all was the same when he took it up first.
  void TakeUp(const std::string& device);
  /// Until every request is answered.
  void Settle();
};
