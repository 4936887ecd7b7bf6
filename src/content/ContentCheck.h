#pragma once

/// Finds files of packs and updates whose bytes have changed on the disk, but not their length. No start could wait for
/// that, so they are read once in a run, while the player is at home. The next loading fetches what was found.
struct ContentCheck {
  static Routine AtHome();
};
