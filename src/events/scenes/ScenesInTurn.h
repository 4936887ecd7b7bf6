#pragma once

/// Scenes that take turns. Which ones he has heard last lies among the live events' own records, so that a save which
/// takes the place of this one takes it along.
class ScenesInTurn {
 public:
  /// Of those that stand with a | between, and whose words are true now, the one that he has not heard for the longest.
  /// From now on he has. Empty without one.
  static std::string Next(const std::string& scenes);
};
