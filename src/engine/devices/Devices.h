#pragma once

namespace engine {

/// Starts and ends everything in this folder. Called by the application.
struct Devices {
  static void Start();
  static void End();
};

}  // namespace engine
