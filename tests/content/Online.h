#pragma once
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/files/network/Http.h"
#include "player/OnlinePlayer.h"

/// A player whose content server offers what the test has built.
class OnlineTest : public OnlinePlayerTest {
 protected:
  void Start() override {
    OnlinePlayerTest::Start();
    Device::SetProduct("Tessel", "com.tessel.game", "1.0.0");
  }
  /// Of all files; none for an empty text.
  void Faults(const std::string& faults) { Steer(R"({ "faults": { "files/": ")" + faults + "\" } }"); }
  /// The requests for files since the last question, one a line.
  std::string Fetched() const {
    const Bytes lines = HttpBlocking({.Url = Address("fetched")}).Body;
    return {lines.begin(), lines.end()};
  }
  std::string Offered(const std::string& file) const { return folder + "/out/server/" + file; }
};
