#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"
#include "puzzle/play/drops/DroppingPriority.h"

namespace LevelData {
struct BlockData;
}

/// The gravity of one cell. Pieces are pulled, not pushed: the cell claims a neighbour's piece, which then falls by
/// itself.
class PuzzleBlockDropNodeFinder : public Tracked {
 public:
  void Init(PuzzleBlockInstance& block, const LevelData::BlockData& blockData);
  /// Tells its sources that it pulls from them; for all cells before any list is sorted.
  void InitDropOutPriority();
  void SortPriority();
  PROPERTY const std::vector<DroppingPriority>& DropInPriority() const { return _dropInPriorityList; }
  PROPERTY const std::vector<DroppingPriority>& DropOutPriority() const { return _dropOutPriorityList; }

  /// True while the cell is busy.
  bool UpdateDropLogic(float deltaTime);
  bool SearchingDroppingNode();
  static bool CanDropFrom(const PuzzleBlockInstance* source, DropPriorityType priority);
  /// The entry goes behind the others of its priority, so that equal sources take turns.
  static void DownPriority(int index, std::vector<DroppingPriority>& list);
  void AddDroppingTarget(PuzzleNodeInstance& node, bool isTelePot, const DroppingPriority& entry);
  virtual bool CanBeDroppedInto(const PuzzleNodeInstance& node, PuzzleDir from) const;
  virtual bool CanPassBlock(const PuzzleNodeInstance& node, PuzzleDir from) const;
  /// The opposite of its first way out (TeleportTo) or in (TeleportFrom) that is no teleport, through as
  /// many teleports as it takes. None when that leads nowhere.
  PuzzleDir GetTeleDir(PuzzleDir along) const;

 private:
  const std::vector<DroppingPriority>* GetFinder(PuzzleDir along) const;

  Link<PuzzleBlockInstance> _ownerBlock;
  std::vector<DroppingPriority> _dropInPriorityList;
  std::vector<DroppingPriority> _dropOutPriorityList;
  bool _noNodeCanDropIn = false;  // its last search found no supply
  float _delayCount = 0;
};
