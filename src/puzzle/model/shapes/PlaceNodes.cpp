/*
 * Searches the board for cells where pieces of one colour would leave a shape one swap short of
 * complete. GetPotentialPlace walks through shapes and anchor cells, and GetPotentialPlaceIn moves
 * one cell of the shape to a neighbour outside it. The callback `check` then decides. When it
 * accepts, the pieces are already on the board, so the search must stop at once and hand back that
 * list.
 */
#include "puzzle/model/shapes/PlaceNodes.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/shapes/MatchHelper.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

using MarlowFramework::TesselRandom;

BlockList PlaceNodes::GetPotentialPlace(const std::vector<MatchPattern>& patternList, const Check& check,
                                        PuzzleBoard& board) {
  TesselRandom::Dump();
  const FastRectInt& rect = board.ActiveRect();
  int shapes = std::ssize(patternList);
  int firstShape = TesselRandom::Range(0, shapes);
  int firstColumn = TesselRandom::Range(rect.xMin, rect.xMax) - rect.xMin;
  int firstRow = TesselRandom::Range(rect.yMin, rect.yMax) - rect.yMin;
  for (int shape = 0; shape < shapes; ++shape) {
    for (int column = 0; column < rect.width; ++column) {
      for (int row = 0; row < rect.height; ++row) {
        // The remainder wraps the search around the active area, so each anchor is visited once
        // per shape. With xMin 2, width 5 and firstColumn 3, column 4 gives x = 2 + 7 % 5 = 4.
        FastVector2Int anchor(rect.xMin + (column + firstColumn) % rect.width,
                              rect.yMin + (row + firstRow) % rect.height);
        BlockList place = GetPotentialPlaceIn(patternList[(shape + firstShape) % shapes], anchor, check, board);
        if (!place.empty()) return place;
      }
    }
  }
  return {};
}

BlockList PlaceNodes::GetPotentialPlaceIn(const MatchPattern& matchPattern, FastVector2Int patternOrigin,
                                          const Check& check, PuzzleBoard& board) {
  for (FastVector2Int offset : matchPattern.PriorityList)
    if (!MatchHelper::IsLegalBlock(patternOrigin + offset, board)) return {};
  int points = std::ssize(matchPattern.MatchPointList);
  // Drawn only after all cells of the shape have passed the test above. Drawing earlier would use
  // up extra random numbers and change every later choice for the same seed.
  int firstPoint = TesselRandom::Range(0, points);
  BlockList place = PuzzlePopGroupChanger::GetPopList(matchPattern.PriorityList, patternOrigin, board);
  if (std::ranges::count(place, nullptr)) return {};  // a faulty override of IsLegalBlock has accepted a missing cell
  // Replaces a cell in the list. The new cell is always added at the end, even if an earlier replacement is undone.
  // This matters, because `check` places the pieces in the order of the list.
  auto replace = [&](FastVector2Int old, FastVector2Int by) {
    std::erase(place, board.GetBlock(old));
    place.push_back(board.GetBlock(by));
  };
  for (int point = 0; point < points; ++point) {
    FastVector2Int to = patternOrigin + matchPattern.MatchPointList[(point + firstPoint) % points];
    for (FastVector2Int offset : PotentialPopGroup::DirectionList) {
      FastVector2Int from = to + offset;
      if (!CanMatchFromPoint(patternOrigin, matchPattern.PriorityList, to, from, board)) continue;
      // The piece for `to` goes to `from` instead, so `to` is missing from the list and the
      // player's swap fills it. From cells A, B, C, replacing B by D gives A, C, D, and undoing it
      // gives A, C, B.
      replace(to, from);
      if (check(place)) return place;
      replace(from, to);
    }
  }
  return {};
}

bool PlaceNodes::CanMatchFromPoint(FastVector2Int patternOrigin, const std::vector<FastVector2Int>& patternList,
                                   FastVector2Int matchToPoint, FastVector2Int matchFromPoint, PuzzleBoard& board) {
  // The order of these tests matters: IsCanMoveBlock returns false for a missing block, so both
  // blocks exist when they are dereferenced below. It also accepts empty cells, which are the ones
  // still to be filled.
  return NotInPattern(patternList, matchFromPoint, patternOrigin) && board.IsCoordActive(matchFromPoint) &&
         MatchHelper::IsCanMoveBlock(matchFromPoint, board) && MatchHelper::IsCanMoveBlock(matchToPoint, board) &&
         board.GetBlock(matchToPoint)
             ->CanMoveInDir(*board.GetBlock(matchFromPoint), PuzzleDirUtility::GetDir(matchToPoint, matchFromPoint));
}

bool PlaceNodes::NotInPattern(const std::vector<FastVector2Int>& pattern, FastVector2Int cell,
                              FastVector2Int patternOrigin) {
  return PotentialPopGroup::NotInPattern(pattern, cell, patternOrigin);
}
