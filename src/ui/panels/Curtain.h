#pragma once

namespace engine {
class Track;
}

/// The curtain that covers the screen while a scene is loaded. A Lua script controls it.
struct Curtain {
  /// Tells the curtain what to show before a scene: a wheel for the road trip, and the difficulty of a level.
  static void PrepareFor(const std::string& scene);
  /// Starts to close the curtain. `scene` is the scene that will be loaded. Creates the curtain if it doesn't exist.
  /// The caller must call LoadScene() when the returned track is complete.
  static Ref<Track> StartClosing(const std::string& scene);
  /// Loads the scene, then opens the curtain. The curtain must already be closed; see StartClosing().
  static void LoadScene(const std::string& scene);
};
