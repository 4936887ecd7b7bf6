#pragma once
#include "puzzle/model/board/BlockList.h"

class Ice;
class Popsicle;
class PuzzleBoard;

/// Hides popsicles under the ice. Also knows which ice and which popsicles of the running level are playing their pop
/// animations.
class PopsicleGenerator {
 public:
  /// Hides popsicles of these sizes at random positions, under ice that hides nothing yet. If not all of them fit,
  /// hides none and logs an error.
  static void GenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes);
  static bool DFSGenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes);
  /// Creates a popsicle from the parts in each group of cells.
  static void GeneratePopsicle(const BlockList& blocks);

  static void RemovePopsicle(Popsicle& popsicle);
  static void AddPopingPopSicle(Popsicle& popsicle);
  static void RemovePopingPopSicle(Popsicle& popsicle);
  static bool HasPopingPopSicle();
  static void AddPopingIce(Ice& ice);
  static void RemovePopingIce(Ice& ice);
  static bool HasPopingIce();
  static void Clear();
  /// For tests: returns how many positions were tried in the running level.
  static int TriedAnchorCount();

 private:
  static void GenerateExtraSubPopsicleInternal(const std::vector<BlockList>& chosen);
};
