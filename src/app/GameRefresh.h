#pragma once

/// Updates everything that may have changed while the player was away: a new hour or day, progress on another device,
/// mail and live events. Called when the player returns to the home scene, and when the app is resumed.
class GameRefresh {
 public:
  static void RefreshAtHome();
  /// Updates the game when the app is resumed after `seconds` in the background. Asks the server for news at most once
  /// in 10 seconds. If the player is in the home scene and a new day has begun, the pop-ups of the home scene open, as
  /// after a return from a level.
  static void RefreshAfterPause(int seconds);
};
