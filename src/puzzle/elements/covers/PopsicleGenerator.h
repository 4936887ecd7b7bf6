#pragma once
#include "puzzle/model/board/BlockList.h"

class Ice;
class Popsicle;
class PuzzleBoard;

/// Hides popsicles under the ice, and knows which ice and popsicles of the running level are being seen to pop.
class PopsicleGenerator {
 public:
  /// Puts parts for popsicles of these sizes under free ice, by chance: all of them or, with a log line, none.
  static void GenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes);
  static bool DFSGenerateExtraSubPopsicle(PuzzleBoard& board, const std::vector<Vector2>& sizes);
  /// Joins the parts of each group of cells.
  static void GeneratePopsicle(const BlockList& blocks);

  static void RemovePopsicle(Popsicle& popsicle);
  static void AddPopingPopSicle(Popsicle& popsicle);
  static void RemovePopingPopSicle(Popsicle& popsicle);
  static bool HasPopingPopSicle();
  static void AddPopingIce(Ice& ice);
  static void RemovePopingIce(Ice& ice);
  static bool HasPopingIce();
  static void Clear();
  /// By the searches of the running level.
  static int TriedAnchors();

 private:
  static void GenerateExtraSubPopsicleInternal(const std::vector<BlockList>& chosen);
};
