#pragma once
#include "puzzle/Cakes.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"

/// Small boards of cakes on which one red match is ready.
class BesideTest : public CakesTest {
 protected:
  /// The drawing goes on to the right of "r r g" in the bottom row, and of "o o r" above it.
  void PlayBeside(const std::string& upper, const std::string& lower, const std::string& settings = "") {
    Play(Baked(settings + "\npieces\n  o o r " + upper + "\n  r r g " + lower));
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
  /// As a piece's own pop does, and until all is at rest.
  void Hit(int x, int y) {
    PuzzlePopGroupSelf::CreateAndPop(*Node(x, y), false);
    Frames(20);
    Settle();
  }
  void Put(int x, int y, NodeType type, NodeValue colour = NodeValue::None) {
    Cell(x, y).ExecuteKey(NodeKey(type, colour), true);
  }
};
