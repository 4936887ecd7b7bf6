#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/shapes/MatchPatternManager.h"

class PuzzleBoard;

/// Finds the shape that the piece in a cell completes. Every way to lay a shape over that cell is a mask of the cells
/// around it, so the search is one probe of the neighbourhood and a walk over the masks.
class PuzzlePopGroupChanger : public SimpleSingleton<PuzzlePopGroupChanger> {
 public:
  void Init() override;
  /// The cells of the best shape, in its order, and what it makes; empty and None without one.
  BlockList MakeGroup(Link<PuzzleBlockInstance> triggle, NodeType& itemType, bool needActive) const;
  /// Whether MakeGroup would find one.
  bool HasGroup(PuzzleBlockInstance& triggle, bool needActive) const;
  static BlockList GetPopList(const std::vector<FastVector2Int>& patterns, FastVector2Int position, PuzzleBoard& board);
  static PuzzleBlockInstance* FindHighestItemNeighbor(PuzzleBlockInstance& trigger);

 private:
  void GetShapeList();
  void GetMatchCoord();
  void GetBitPattern();
  const MatchPattern* FindShape(PuzzleBlockInstance& triggle, bool needActive) const;

  std::vector<MatchPattern> shapeList;     // each shape once for each of its cells, seen from that cell
  std::vector<FastVector2Int> matchCoord;  // the offset of each bit
  std::vector<uint64_t> bitPattern;
};
