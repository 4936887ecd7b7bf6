#pragma once

namespace engine {

/// StartCrashReports() begins to collect crash reports. End() ends all devices and services in this folder.
struct Devices {
  static void StartCrashReports();
  static void End();
};

}  // namespace engine
