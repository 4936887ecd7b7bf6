#pragma once
#include "puzzle/model/board/BlockList.h"

/// Creates snowmen and boulders from their parts.
class PuzzleSnowManGenerator {
 public:
  /// Creates the snowmen. Despite the name of the function, also creates the boulders.
  static void GenerateSnowMan(const BlockList& blocks);
  static void GenerateBoulder(const BlockList& blocks);
};
