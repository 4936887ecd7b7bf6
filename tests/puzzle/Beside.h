#pragma once
#include "puzzle/Cakes.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"

/// Tests on small boards that contain cakes. One swap makes a match of three red pieces.
class BesideTest : public CakesTest {
 protected:
  /// Plays a level of two rows: "o o r" and then `upper`, below it "r r g" and then `lower`. Match() swaps the third
  /// piece of both rows, which makes three red pieces.
  void StartLevelWithPieces(const std::string& upper, const std::string& lower, const std::string& settings = "") {
    StartLevel(WithCakes(settings + "\npieces\n  o o r " + upper + "\n  r r g " + lower));
  }
  void Match() { Swap({3, 2}, {3, 1}); }
  static int CountOf(NodeType type) {
    return std::ranges::count_if(Board().Blocks(), [type](const PuzzleBlockInstance* block) {
      return block->StayingNode && block->StayingNode->Type == type;
    });
  }
  static int CountOf(PopableElementType type) {
    return std::ranges::count_if(Board().Blocks(), [type](const PuzzleBlockInstance* block) {
      return block->PuzzleStatuses.Contains(type) ||
             (block->StayingNode && block->StayingNode->PuzzleStatuses.Contains(type));
    });
  }
  /// Hits the piece on this cell as if it popped by itself, and waits until the board is idle.
  void Hit(int x, int y) {
    PuzzlePopGroupSelf::CreateAndPop(*Node(x, y), false);
    Frames(20);
    WaitUntilIdle();
  }
  void Put(int x, int y, NodeType type, NodeValue colour = NodeValue::None) {
    Cell(x, y).ExecuteKey(NodeKey(type, colour), true);
  }
};
