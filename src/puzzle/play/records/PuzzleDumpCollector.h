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

/// Converts a running level to a save, and reads cells and targets from a save. Of the layers, only grass, chains, ice,
/// wallpaper and hidden popsicles are saved.
class PuzzleDumpCollector {
 public:
  // These functions need a running level.
  static Puzzle::PuzzleGameMainInfo DumpMainInfo();
  /// Returns the region that is being played. If `reuseInfo` is given, the result is also copied there.
  static Puzzle::PuzzleGameInfo DumpSubLevel(PuzzleBoard& board, Puzzle::PuzzleGameInfo* reuseInfo = nullptr);
  static Puzzle::PuzzleGameFullInfo DumpFullInfo();
  static Puzzle::BlockInfo DumpBlock(PuzzleBlockInstance& block);
  // These messages contain the state of the board that is being played.
  static Puzzle::PuzzleGameMessage CreateBoardIdleMessage();
  static Puzzle::PuzzleGameMessage CreateGameEndMessage(bool isWin);

  static int ParseToProtoInt(NodeType type, NodeValue value);
  static void ParseToNodeValueType(int packed, NodeType& type, NodeValue& value);

  static std::vector<PopableElementConfig> RecoverBlockStatus(const Puzzle::BlockInfo& info);
  /// Returns nullopt if the cell is empty.
  static std::optional<NodeKey> RecoverNode(const Puzzle::BlockInfo& info);
  static std::vector<LevelData::LevelTarget> RecoverTargets(const Puzzle::SubRegionInfo& info);
};
