#pragma once
#include "puzzle/model/board/FastVector2Int.h"

namespace Puzzle {
class PuzzleGameMainInfo;
class PuzzleGameMessage;
}  // namespace Puzzle

/// What a record holds, up to its end message or its first damaged frame.
struct PuzzleRecord {
  Shared<Puzzle::PuzzleGameMainInfo> heading;
  std::vector<Shared<Puzzle::PuzzleGameMessage>> messages;
};

/// Reads the swaps of a played level, each as the indices of two cells.
class DumpFileParser {
 public:
  /// None without the file and, with a log line, for a broken one.
  static std::optional<PuzzleRecord> ReadRecord(const std::string& path);
  static std::optional<std::vector<FastVector2Int>> ParseTesselLog(const std::string& path);
  /// Pairs the numbers behind "switch_from:" and "switch_to:". One that is too large reads as -1.
  static std::vector<FastVector2Int> ParseQRVL(const std::string& text);
};
