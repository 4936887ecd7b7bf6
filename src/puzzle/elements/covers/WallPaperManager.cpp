/*
 * Keeps the state of each sheet and, separately, the cells locked for a peel, both by cell index.
 * A caller checks a strip with CanPop() and then locks it with Pop(block, dir). Pop(block) later
 * takes off a single sheet and frees its cell after a delay.
 */
#include "puzzle/elements/covers/WallPaperManager.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleDirUtility.h"

using enum WallPaperManager::WallPaperStatu;

void WallPaperManager::AddWallPaper(const PuzzleBlockInstance& block) { _wallPaperDic.Set(block.Index, Exist); }

WallPaperManager::WallPaperStatu WallPaperManager::StatuOf(const PuzzleBlockInstance* block) const {
  return block ? _wallPaperDic.Get(block->Index) : None;
}

const PuzzleBlockInstance* WallPaperManager::NeighbourCell(const PuzzleBlockInstance& block, PuzzleDir dir) {
  // With the direction None there is no next cell, so a strip is one cell long.
  const PuzzleBlockInstance* next = IsStraight(dir) ? block.GetCoordNeighbour(dir) : nullptr;
  return next && !next->InvalidBlock ? next : nullptr;
}

bool WallPaperManager::HasOpposite(const PuzzleBlockInstance& block, PuzzleDir dir) const {
  return StatuOf(block.GetCoordNeighbour(PuzzleDirUtility::GetOppositeDir(dir))) != None;
}

bool WallPaperManager::CanPop(const PuzzleBlockInstance& block, PuzzleDir dir, bool bSkipOppositeCheck) const {
  if (!bSkipOppositeCheck && HasOpposite(block, dir)) return false;
  for (const PuzzleBlockInstance* at = &block; at; at = NeighbourCell(*at, dir)) {
    // One locked or popping cell before the first gap rules out the whole strip. Wallpaper beyond
    // the gap doesn't matter.
    if (StatuOf(at) == Poping || _wallPaperLockedSet.Has(at->Index)) return false;
    if (StatuOf(at) == None) break;
  }
  return true;
}

int WallPaperManager::GetCount(const PuzzleBlockInstance& block, PuzzleDir dir) const {
  int count = 0;
  for (const PuzzleBlockInstance* at = &block; StatuOf(at) == Exist; at = NeighbourCell(*at, dir)) ++count;
  return count;
}

PuzzleDir WallPaperManager::GetPuzzleDir(const PuzzleBlockInstance& trigger, const PuzzleBlockInstance& wall,
                                         PuzzleDir dir) const {
  if (dir != PuzzleDir::None) return dir;
  FastVector2Int way = wall.Coord - trigger.Coord;
  PuzzleDir vertical = way.y > 0 ? PuzzleDir::Up : PuzzleDir::Down;
  PuzzleDir horizontal = way.x > 0 ? PuzzleDir::Right : PuzzleDir::Left;
  if (way.x == 0) return vertical;
  if (way.y == 0 || !CanPop(wall, vertical, false)) return horizontal;
  if (!CanPop(wall, horizontal, false)) return vertical;
  // On a diagonal the longer strip wins, and a tie goes to horizontal. From (2, 2) to (3, 3), with
  // 3 sheets upwards and 2 to the right, the result is Up.
  if (std::abs(way.x) == std::abs(way.y))
    return GetCount(wall, vertical) > GetCount(wall, horizontal) ? vertical : horizontal;
  return std::abs(way.x) < std::abs(way.y) ? vertical : horizontal;
}

void WallPaperManager::Pop(const PuzzleBlockInstance& block, PuzzleDir dir) {
  // The lock leaves the state at Exist, so GetCount() still counts these sheets. Only the timer in
  // Pop(block) releases a lock.
  _wallPaperLockedSet.Add(block.Index);
  for (const PuzzleBlockInstance* at = NeighbourCell(block, dir); StatuOf(at) == Exist; at = NeighbourCell(*at, dir))
    _wallPaperLockedSet.Add(at->Index);
}

void WallPaperManager::Pop(const PuzzleBlockInstance& block) {
  // Until the timer fires, the cell still blocks other strips and counts as wallpaper in
  // HasOpposite().
  _wallPaperDic.Set(block.Index, Poping);
  FrameLogicTimer::Instance()->StartTimer(PopingTime, [this, index = block.Index] {
    _wallPaperDic.Remove(index);
    _wallPaperLockedSet.Remove(index);
  });
}
