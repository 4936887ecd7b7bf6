#pragma once

struct LevelResult;

/// Stores won levels for live events that don't exist yet. A win counts for every event in which the player takes part.
/// Most events count it immediately, but some events are only created after the server has answered. The wins are
/// stored with the data of the live events, so that they stay with the player's save.
class UncountedWins {
 public:
  static void StoreIfAwaited(const LevelResult& won);
  /// Passes the stored wins to the events that were created after these wins. Each event decides whether a win counts.
  static void NotifyNewEvents();
  static bool HasWinFor(const std::string& activityId);
};
