#pragma once

namespace engine {

/// ListenForUncaughtErrors() begins to collect crash reports. End() ends all devices and services in this folder.
struct Devices {
  static void ListenForUncaughtErrors();
  static void End();
};

}  // namespace engine
