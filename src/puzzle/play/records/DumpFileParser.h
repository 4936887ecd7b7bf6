#pragma once
#include "puzzle/model/board/FastVector2Int.h"

namespace Puzzle {
class PuzzleGameMainInfo;
class PuzzleGameMessage;
}  // namespace Puzzle

/// The content of a file with a recorded level, up to the message that ends the level or to the first damaged message.
struct PuzzleRecord {
  Shared<Puzzle::PuzzleGameMainInfo> heading;
  std::vector<Shared<Puzzle::PuzzleGameMessage>> messages;
};

/// Reads the swaps of a recorded level. Each swap is a pair of cell indices.
class DumpFileParser {
 public:
  /// Returns nullopt if the file doesn't exist or is damaged. Damage is logged.
  static std::optional<PuzzleRecord> ReadRecord(const std::string& path);
  /// Returns the player's swaps from a record file.
  static std::optional<std::vector<FastVector2Int>> ParseTesselLog(const std::string& path);
  /// Reads swaps from a text, as the numbers after "switch_from:" and "switch_to:". A number that is too large becomes
  /// -1.
  static std::vector<FastVector2Int> ParseQRVL(const std::string& text);
};
