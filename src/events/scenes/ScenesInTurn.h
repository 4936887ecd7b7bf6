#pragma once

/// Chooses between several scenes, so that each has its turn. The order in which they were played is stored with the
/// data of the live events, so that it stays with the player's save.
class ScenesInTurn {
 public:
  /// Returns the scene that wasn't played for the longest time, and records it as played. `scenes`: names separated by
  /// "|". Scenes whose condition isn't met are ignored. Returns an empty string if none is left.
  static std::string PickAndRecord(const std::string& scenes);
};
