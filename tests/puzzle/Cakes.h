#pragma once
#include "puzzle/Level.h"

/// Tests on boards of cakes. A cake has nine layers, never moves and lets nothing fall through, so the layers that it
/// has lost afterwards show how often its cell was hit.
class CakesTest : public LevelTest {
 protected:
  /// Replaces each 'o' that stands alone with "K9", a cake of nine layers.
  static std::string WithCakes(std::string_view drawn) {
    std::string text;
    for (size_t at = 0; at < drawn.size(); ++at) {
      bool alone = at > 0 && drawn[at - 1] == ' ' && (at + 1 == drawn.size() || std::isspace(drawn[at + 1]));
      text += alone && drawn[at] == 'o' ? "K9" : std::string(1, drawn[at]);
    }
    return text;
  }

  /// Returns how many hits each cake has taken, for example "1./_2": one character per cell, top row first, rows
  /// separated by '/'. '.' means no hit, '_' a cell without a cake.
  static std::string Hits() {
    std::string text;
    for (int y = Board().Height - 2; y > 0; --y) {
      for (int x = 1; x < Board().Width - 1; ++x) {
        int hits = Node(x, y) && Node(x, y)->Type == NodeType::LockedNone ? 9 - Node(x, y)->HitPoint() : -1;
        text += hits < 0 ? '_' : hits == 0 ? '.' : static_cast<char>('0' + hits);
      }
      if (y > 1) text += '/';
    }
    return text;
  }
  static int AllHits() {
    int sum = 0;
    for (char hits : Hits()) sum += std::isdigit(hits) ? hits - '0' : 0;
    return sum;
  }

  static void ExpectNothingLocked() {
    for (PuzzleBlockInstance* block : Board().Blocks()) {
      EXPECT_FALSE(block->IsLocked()) << block->Coord.ToString();
      EXPECT_TRUE(!block->StayingNode || block->StayingNode->IsInState(NodeStateId::Idle)) << block->Coord.ToString();
    }
  }
};
