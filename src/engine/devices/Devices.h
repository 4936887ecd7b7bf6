#pragma once

namespace engine {

/// The beginning and end of everything in this room, for the application.
struct Devices {
  static void Start();
  static void End();
};

}  // namespace engine
