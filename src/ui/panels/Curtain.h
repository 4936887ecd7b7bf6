#pragma once

namespace engine {
class Track;
}

/// The curtain between two scenes, which is a script's.
struct Curtain {
  /// Tells it what it shows on the way to a scene: a wheel on the road trip, and how hard the level is that begins.
  static void Dress(const std::string& scene);
  /// Begins to shut it on the way to a scene, and makes it first if it is missing. Whoever calls this has UIManager
  /// load that scene when the track is complete.
  static Ref<Track> Shut(const std::string& scene);
  static void LoadScene(const std::string& scene);
};
