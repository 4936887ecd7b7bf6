/*
 * Finds the moves that a player can make, both swaps that complete a shape and uses of special
 * pieces. ForEachShapeSwitch tries each shape at each cell, filters with cached colours, and lets
 * Match find the neighbour that supplies the missing piece. The public searches differ in what
 * they do with these moves: take the first, keep the best score or collect all. They also differ
 * in how they treat special pieces: as a fallback, as a first choice for pairs, or as additional
 * entries.
 */
#include "puzzle/model/shapes/PotentialPopGroup.h"

#include "puzzle/elements/planes/PlaneUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/MatchHelper.h"
#include "puzzle/model/shapes/MatchPatternManager.h"

namespace {

/// Cells that help to reach a target have about this score (see PlaneTargetConfiguration). It is subtracted from the
/// score of each cell, so that less useful cells reduce the total score of a match.
constexpr int UsefulCellScore = 999;

/// A shape with one cell missing. `odd` is the only cell with a wrong colour, `colour` is another cell of the shape,
/// which has the right colour.
struct Gap {
  // Both are board coordinates, with the origin already added.
  FastVector2Int odd, colour;
};

// Compares the cells with a reference, at first cell 0, and gives up at the second mismatch,
// because one swap can correct only one cell. A complete shape also returns nothing, since it has
// no odd cell.
template <class CanMatch>
std::optional<Gap> FindOddCell(const std::vector<FastVector2Int>& pattern, FastVector2Int origin, CanMatch canMatch) {
  if (pattern.size() < 3) return {};
  FastVector2Int reference = origin + pattern[0];
  std::optional<FastVector2Int> odd;
  for (size_t at = 1; at < pattern.size(); ++at) {
    FastVector2Int cell = origin + pattern[at];
    if (canMatch(reference, cell)) continue;
    if (odd) return {};
    // If cell 0 itself is the odd one, every other cell would differ from it. For red, blue, blue,
    // cells 1 and 2 agree, so cell 0 becomes `odd` and cell 1 the new reference. For red, blue,
    // red they differ, so cell 1 is odd. Reading pattern[2] needs the size check above.
    bool firstIsOdd = at == 1 && canMatch(origin + pattern[2], cell);
    odd = firstIsOdd ? std::exchange(reference, cell) : cell;
  }
  return odd ? std::optional(Gap{*odd, reference}) : std::nullopt;
}

/// Calls `take` for each move that completes a shape, until `take` returns true.
template <class Take>
void ForEachShapeSwitch(PuzzleBoard& board, Take take) {
  // Reads the colour of each cell only once, because thousands of places are checked.
  std::vector<std::optional<NodeValue>> colours(board.Width * board.Height);
  for (PuzzleBlockInstance* block : board.Blocks())
    colours[board.CoordToIndex(block->Coord)] = MatchHelper::GetMatchableColour(block->Coord, board, true);
  auto canMatch = [&](FastVector2Int a, FastVector2Int b) {
    // A shape near the edge reaches past the board, where there is no entry in `colours`.
    if (!board.IsCoordValid(a.x, a.y) || !board.IsCoordValid(b.x, b.y)) return false;
    const auto& colour = colours[board.CoordToIndex(a)];
    return colour && colour == colours[board.CoordToIndex(b)];
  };

  // Follows the priority of the shape list, so the first move found belongs to the earliest shape
  // that fits. One swap can be reported several times, for example by a line of four and by a line
  // of three inside it.
  for (const MatchPattern& shape : MatchPatternManager::Instance()->GetShapeList()) {
    for (int x = 0; x < board.Width; ++x) {
      for (int y = 0; y < board.Height; ++y) {
        // A cheap filter before Match, which reads the cells from the board again. `take` must not
        // change the board, or the cached colours would be out of date.
        if (!FindOddCell(shape.PriorityList, {x, y}, canMatch)) continue;
        auto move = PotentialPopGroup::Match(shape.PriorityList, {x, y}, board);
        if (move && take(std::move(*move))) return;
      }
    }
  }
}

bool IsSwitchable(PuzzleBlockInstance* block) {
  return block && block->StayingNode && block->StayingNode->CanAllPopableSwitch() && block->CanAllStatuesSwitch();
}

bool HoldsSwitchableItem(PuzzleBlockInstance* block) { return IsSwitchable(block) && block->StayingNode->IsItemNode(); }

bool CanPass(PuzzleBlockInstance& from, PuzzleBlockInstance& to) {
  return from.CanMoveInDir(to, PuzzleDirUtility::GetDir(from.Coord, to.Coord));
}

bool CanSwitchWithItem(PuzzleBlockInstance& item, PuzzleBlockInstance* other) {
  // Also rejects a missing block and an empty cell, so the dereferences below need no further
  // check.
  if (!IsSwitchable(other)) return false;
  return (other->StayingNode->IsNormalNode() || other->StayingNode->IsItemNode()) && CanPass(item, *other);
}

/// Returns the cells with a special piece that can be swapped, column by column.
BlockList SwitchableItems(PuzzleBoard& board) {
  BlockList items;
  const FastRectInt& rect = board.ActiveRect();
  for (int x = rect.xMin; x < rect.xMax; ++x)
    for (int y = rect.yMin; y < rect.yMax; ++y)
      if (HoldsSwitchableItem(board.GetBlock(x, y))) items.push_back(board.GetBlock(x, y));
  return items;
}

PotentialSwitch MakeItemSwitch(PuzzleBlockInstance& from, PuzzleBlockInstance& to) {
  // The target comes before the source. If both are the same cell, the piece is used where it
  // stands, without a swap.
  return {NodeType::Normal, to.Coord, from.Coord, {}};
}

}  // namespace

std::optional<PotentialSwitch> PotentialPopGroup::GetPotentialSwitch(PuzzleBoard& board) {
  std::optional<PotentialSwitch> first;
  ForEachShapeSwitch(board, [&](PotentialSwitch move) {
    first = std::move(move);
    return true;
  });
  return first ? first : GetItemSwitch(board);
}

std::optional<PotentialSwitch> PotentialPopGroup::GetHighScoreSwitch(PuzzleBoard& board) {
  std::optional<PotentialSwitch> best = GetTwoItemSwitch(board);
  // Two adjacent special pieces win without any comparison of scores. A single special piece is
  // not considered here, so the result can be empty although GetItemSwitch would find a move.
  if (best) return best;
  int bestScore = std::numeric_limits<int>::min();
  ForEachShapeSwitch(board, [&](PotentialSwitch move) {
    // Scores are often negative, so the search starts from the smallest int. On a tie the earlier
    // move stays, which favours shapes nearer the start of the list.
    if (int score = GetScore(board, move); score > bestScore) {
      bestScore = score;
      best = std::move(move);
    }
    return false;
  });
  return best;
}

std::vector<PotentialSwitch> PotentialPopGroup::GetAllSwitch(PuzzleBoard& board) {
  std::vector<PotentialSwitch> moves;
  ForEachShapeSwitch(board, [&](PotentialSwitch move) {
    moves.push_back(std::move(move));
    return false;
  });
  for (PuzzleBlockInstance* item : SwitchableItems(board)) {
    bool worksAlone = item->StayingNode->Type != NodeType::All;
    for (FastVector2Int offset : DirectionList) {
      PuzzleBlockInstance* other = board.GetBlock(item->Coord + offset);
      // An empty neighbour is a target only for pieces that work alone. A piece of type All needs
      // a partner with a piece in it. Two adjacent special pieces can appear twice, once from each
      // side.
      if (other && (other->StayingNode ? CanSwitchWithItem(*item, other) : worksAlone))
        moves.push_back(MakeItemSwitch(*item, *other));
    }
    if (worksAlone) moves.push_back(MakeItemSwitch(*item, *item));
  }
  return moves;
}

std::optional<PotentialSwitch> PotentialPopGroup::GetItemSwitch(PuzzleBoard& board) {
  for (PuzzleBlockInstance* item : SwitchableItems(board)) {
    // The first piece that works alone ends the search. For type All, the neighbours are tried
    // first, and if none fits, the next special piece gets its turn.
    if (item->StayingNode->Type != NodeType::All) return MakeItemSwitch(*item, *item);
    for (FastVector2Int offset : DirectionList) {
      PuzzleBlockInstance* other = board.GetBlock(item->Coord + offset);
      if (CanSwitchWithItem(*item, other)) return MakeItemSwitch(*item, *other);
    }
  }
  return {};
}

std::optional<PotentialSwitch> PotentialPopGroup::GetTwoItemSwitch(PuzzleBoard& board) {
  for (PuzzleBlockInstance* item : board.GetActiveItemBlocks(NodeType::None)) {
    if (!IsSwitchable(item)) continue;
    for (FastVector2Int offset : DirectionList) {
      PuzzleBlockInstance* other = board.GetBlock(item->Coord + offset);
      if (HoldsSwitchableItem(other) && CanPass(*item, *other)) return MakeItemSwitch(*item, *other);
    }
  }
  return {};
}

std::optional<PotentialSwitch> PotentialPopGroup::Match(const std::vector<FastVector2Int>& pattern,
                                                        FastVector2Int patternOrigin, PuzzleBoard& board) {
  auto gap = FindOddCell(pattern, patternOrigin, [&](FastVector2Int a, FastVector2Int b) {
    return MatchHelper::IsCanMatch(a, b, board, true);
  });
  // The cell to be filled must allow a move too. It may be empty, because IsCanMoveBlock accepts
  // that.
  if (!gap || !MatchHelper::IsCanMoveBlock(gap->odd, board)) return {};
  PotentialSwitch move{NodeType::None, gap->odd, {}, {}};
  // For a vertical line of three from (3,2) with odd cell (3,3) and a fitting piece at (4,3), the
  // move goes from (4,3) to (3,3), and MatchList holds (3,2) and (3,4).
  if (!TryMatchFromMove(pattern, gap->odd, patternOrigin, gap->colour, board, move.MatchPositionFrom)) return {};
  for (FastVector2Int offset : pattern)
    if (patternOrigin + offset != gap->odd) move.MatchList.push_back(patternOrigin + offset);
  return move;
}

bool PotentialPopGroup::TryMatchFromMove(const std::vector<FastVector2Int>& pattern, FastVector2Int matchToPoint,
                                         FastVector2Int patternOrigin, FastVector2Int valuePoint, PuzzleBoard& board,
                                         FastVector2Int& matchFrom) {
  // Zero can also be a real cell, so only the return value tells whether a piece was found.
  matchFrom = FastVector2Int::Zero;
  PuzzleBlockInstance* to = board.GetBlock(matchToPoint);
  if (!to) return false;
  bool found = false;
  for (FastVector2Int offset : DirectionList) {
    FastVector2Int from = matchToPoint + offset;
    // A piece from inside the shape would only move the gap to another cell. IsCanMoveBlock also
    // rules out a missing block before the dereference in the next test.
    if (!NotInPattern(pattern, from, patternOrigin) || !MatchHelper::IsCanMoveBlock(from, board)) continue;
    if (!CanPass(*to, *board.GetBlock(from)) || !MatchHelper::IsCanMatch(valuePoint, from, board, true)) continue;
    matchFrom = from;  // if several cells fit, the last one is used
    found = true;
  }
  return found;
}

bool PotentialPopGroup::NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int cell,
                                     FastVector2Int patternOrigin) {
  return std::ranges::count(pattern, cell - patternOrigin) == 0;
}

int PotentialPopGroup::GetScore(PuzzleBoard& board, const PotentialSwitch& potentialSwitch) {
  PuzzleBlockInstance* to = board.GetBlock(potentialSwitch.MatchPositionTo);
  if (!to) return PlaneUtility::INVALID_BLOCK_SCORE;
  auto panel = PlaneUtility::GetScorePanel(board, *to);
  int score = panel.Get(to);
  // Only the target cell counts in full. With 500 for the target and 999 and 200 for the others,
  // the score is 500 + 0 - 799 = -299, so a larger shape does not win by its size alone.
  for (FastVector2Int cell : potentialSwitch.MatchList) score += panel.Get(board.GetBlock(cell)) - UsefulCellScore;
  return score;
}
