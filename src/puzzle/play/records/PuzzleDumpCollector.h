#pragma once
#include "puzzle/model/nodes/NodeKey.h"
#include "puzzle/play/levels/LevelTarget.h"

namespace Puzzle {
class BlockInfo;
class PuzzleGameFullInfo;
class PuzzleGameInfo;
class PuzzleGameMainInfo;
class PuzzleGameMessage;
class SubRegionInfo;
}  // namespace Puzzle

class PuzzleBoard;

/// Between a running level and its saves. Of the layers only grass, chains, ice, wallpaper and hidden things are kept.
class PuzzleDumpCollector {
 public:
  // These need a running level.
  static Puzzle::PuzzleGameMainInfo DumpMainInfo();
  /// The current region of the board. It also takes the place of what reuseInfo holds.
  static Puzzle::PuzzleGameInfo DumpSubLevel(PuzzleBoard& board, Puzzle::PuzzleGameInfo* reuseInfo = nullptr);
  static Puzzle::PuzzleGameFullInfo DumpFullInfo();
  static Puzzle::BlockInfo DumpBlock(PuzzleBlockInstance& block);
  // With the current board.
  static Puzzle::PuzzleGameMessage DumpIdle();
  static Puzzle::PuzzleGameMessage DumpEnd(bool isWin);

  static int ParseToProtoInt(NodeType type, NodeValue value);
  static void ParseToNodeValueType(int packed, NodeType& type, NodeValue& value);

  static std::vector<PopableElementConfig> RecoverBlockStatus(const Puzzle::BlockInfo& info);
  /// None for an empty cell.
  static std::optional<NodeKey> RecoverNode(const Puzzle::BlockInfo& info);
  static std::vector<LevelData::LevelTarget> RecoverTargets(const Puzzle::SubRegionInfo& info);
};
