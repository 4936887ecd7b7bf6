#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/play/drops/DroppingPriority.h"

namespace LevelData {
struct BlockData;
}

/// The gravity of one cell. An empty cell claims the piece of a neighbouring cell (see PuzzleNodeInstance::DropTarget),
/// and the piece then falls into the empty cell.
class PuzzleBlockDropNodeFinder : public Tracked {
 public:
  void Init(PuzzleBlockInstance& block, const LevelData::BlockData& blockData);
  /// Adds this cell to the DropOutPriority() lists of the cells from which pieces can fall into it. Call this for all
  /// cells before SortPriority() is called for the first one.
  void InitDropOutPriority();
  void SortPriority();
  PROPERTY const std::vector<DroppingPriority>& DropInPriority() const { return _dropInPriorityList; }
  PROPERTY const std::vector<DroppingPriority>& DropOutPriority() const { return _dropOutPriorityList; }

  /// Looks for a piece that can fall into this cell. Returns true if the cell has found one, is waiting or is locked:
  /// the board is not idle then.
  bool UpdateDropLogic(float deltaTime);
  /// Claims a piece that can fall into this cell. Returns false if there is none.
  bool SearchingDroppingNode();
  /// True if a piece can fall out of `source`, now or later. Checks neither walls nor the target cell.
  static bool CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority);
  /// Moves the entry behind all others of the same priority, so that sources of equal priority take turns.
  static void DownPriority(int index, std::vector<DroppingPriority>& list);
  void AddDroppingTarget(PuzzleNodeInstance& node, bool isTelePot, const DroppingPriority& entry);
  virtual bool CanBeDroppedInto(const PuzzleNodeInstance& node, PuzzleDir from) const;
  virtual bool CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir from) const;
  /// Follows the teleports that begin or end at this cell, and returns a direction at the last cell. Returns None if no
  /// piece falls out of that cell, or into it.
  /// - `along` is TeleportTo: follows the falling pieces. Returns the opposite of the direction in which they leave the
  ///   last cell.
  /// - `along` is TeleportFrom: goes back to where the pieces come from. Returns the direction in which they fall into
  ///   the last cell.
  PuzzleDir GetTeleDir(PuzzleDir along) const;

 private:
  /// Follows the teleports to their end, and returns the drop priorities of the cell there.
  const std::vector<DroppingPriority>* GetFinder(PuzzleDir along) const;

  Link<PuzzleBlockInstance> _ownerBlock;
  std::vector<DroppingPriority> _dropInPriorityList;
  std::vector<DroppingPriority> _dropOutPriorityList;
  bool _noNodeCanDropIn = false;  // the last search found no piece that could fall into this cell
  float _delayCount = 0;
};
