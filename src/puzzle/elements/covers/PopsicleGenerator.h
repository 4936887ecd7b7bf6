#pragma once
#include "puzzle/model/board/BlockList.h"

class Ice;
class PuzzleBoard;

/// Hides popsicles under the ice.
class PopsicleGenerator {
 public:
  // TODO: popsicles
  static void GenerateExtraSubPopsicle(PuzzleBoard&, const std::vector<Vector2>&) {}
  static void GeneratePopsicle(const BlockList&) {}
  static bool HasPopingPopSicle() { return false; }
  static bool HasPopingIce() { return false; }
  static void AddPopingIce(Ice&) {}
  static void RemovePopingIce(Ice&) {}
  static void Clear() {}
};
