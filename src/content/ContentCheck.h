#pragma once

/// Finds downloaded files that are damaged although their length is right. This takes too long for the loading screen,
/// so it runs once per session while the player is in the home scene. Damaged files are then downloaded again.
struct ContentCheck {
  static Routine RunAtHome();
};
