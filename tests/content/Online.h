#pragma once
#include "engine/files/Device.h"
#include "engine/files/Files.h"
#include "engine/files/network/Http.h"
#include "player/OnlinePlayer.h"

/// Tests of a player whose content server offers the files that the test has built.
class OnlineTest : public OnlinePlayerTest {
 protected:
  void Start() override {
    OnlinePlayerTest::Start();
    Device::SetProduct("Tessel", "com.tessel.game", "1.0.0");
  }
  /// Sets the faults that the server simulates for all files, such as "cut=300": each answer ends after 300 bytes. An
  /// empty text removes the faults.
  void SetFileFaults(const std::string& faults) {
    ChangeServerState(R"({ "faults": { "files/": ")" + faults + "\" } }");
  }
  /// Returns the requests for files since the last call, one on each line.
  std::string TakeFetched() const {
    const Bytes lines = HttpBlocking({.Url = Address("fetched")}).Body;
    return {lines.begin(), lines.end()};
  }
  std::string ServerFilePath(const std::string& file) const { return folder + "/out/server/" + file; }
};
