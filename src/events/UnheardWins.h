#pragma once

struct LevelResult;

/// A won level counts for every live event whose run the player takes part in. Those that stand hear of it at once; for
/// one that only the server's answers bring back it is kept here until then. It lies among the events' own records, so
/// that a save which takes the place of this one takes it along.
class UnheardWins {
 public:
  static void Keep(const LevelResult& won);
  /// Each event that has come since hears of its own, alone, and judges by itself whether they count.
  static void Tell();
  static bool AreFor(const std::string& activityId);
};
