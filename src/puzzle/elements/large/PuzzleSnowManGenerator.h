#pragma once
#include "puzzle/model/board/BlockList.h"

/// Joins the parts of snowmen and boulders.
class PuzzleSnowManGenerator {
 public:
  static void GenerateSnowMan(const BlockList&) {}  // TODO: snowmen and boulders
};
