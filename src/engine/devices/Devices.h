#pragma once

namespace engine {

/// Start() begins to collect crash reports. End() ends all devices and services in this folder.
struct Devices {
  static void Start();
  static void End();
};

}  // namespace engine
