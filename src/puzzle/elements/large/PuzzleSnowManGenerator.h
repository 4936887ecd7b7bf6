#pragma once
#include "puzzle/model/board/BlockList.h"

/// Creates snowmen and boulders from their parts.
class PuzzleSnowManGenerator {
 public:
  /// Creates both the snowmen and the boulders.
  static void GenerateSnowMan(const BlockList& blocks);
  static void GenerateBoulder(const BlockList& blocks);
};
