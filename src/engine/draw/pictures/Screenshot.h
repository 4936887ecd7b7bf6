#pragma once
#include "engine/core/Callback.h"
#include "engine/draw/pictures/Picture.h"

namespace engine {

struct Screenshot {
  /// Saves the current frame as an opaque PNG, including what DrawGui() steps have drawn. Creates missing folders. At
  /// the end of the frame, calls `done` with true if the file was written.
  static void Take(std::string path, Callback<void(bool)> done = {});
  static bool IsRequested();
  /// Called by the window when everything is drawn, but before the frame is presented.
  static void SaveRequested();
};

}  // namespace engine
