#pragma once
#include "engine/core/Callback.h"
#include "engine/draw/pictures/Picture.h"

namespace engine {

struct Screenshot {
  /// The finished picture of the current frame, debug pass included, as an opaque PNG in screen size. Makes missing
  /// folders and answers once, in the same frame.
  static void Take(std::string path, Callback<void(bool)> done = {});
  static bool Wanted();
  /// For the window, when everything is drawn and nothing shown yet.
  static void Serve();
};

}  // namespace engine
