#pragma once
#include "puzzle/model/board/BlockList.h"

/// Joins the parts of snowmen and boulders.
class PuzzleSnowManGenerator {
 public:
  /// The boulders too.
  static void GenerateSnowMan(const BlockList& blocks);
  static void GenerateBoulder(const BlockList& blocks);
};
