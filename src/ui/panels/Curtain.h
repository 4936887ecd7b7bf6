#pragma once
#include "engine/script/ScriptTable.h"

namespace engine {
class Track;
}

/// The curtain between two scenes, which is a script's.
struct Curtain {
  /// The class's table: what is set here counts for the next time.
  static ScriptTable Look();
  /// Begins to shut it, and makes it first if it is missing. Whoever calls this has UIManager load the next scene when
  /// the track is complete.
  static Ref<Track> Shut();
  static void LoadScene(const std::string& scene);
};
