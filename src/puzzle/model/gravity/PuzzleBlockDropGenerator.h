#pragma once
#include "puzzle/model/board/BlockList.h"

class PuzzleTargetHandler;
namespace LevelData {
struct DropSetConfig;
}

/// Decides when generators may drop the next collectible into a region. At most one comes per move, no more than the
/// target needs, and only `_canDropCount` are on the board at a time. Each collectible in a drop set has an ID
/// (DropCollectProp), and the IDs take turns. `step` is the number of moves left.
class PuzzleBlockDropGenerator : public Tracked {
 public:
  void Init(const BlockList& blocks, const PuzzleTargetHandler& targetHandler,
            const std::vector<LevelData::DropSetConfig>& dropSets);
  bool CanDropCollect(int id, int step) const;
  void UseDrop(int id, int step);
  void DropCollectDropOut(int step);

  int LastGeneratorDropStep = std::numeric_limits<int>::max();

 private:
  void CalDropCollect(const BlockList& blocks, const PuzzleTargetHandler& targetHandler);
  void CalDropCollectCount(const std::vector<LevelData::DropSetConfig>& dropSets);

  int _needDropCollectCount = -1;
  int _preDropCollect = 0;             // collectibles on the board now
  std::vector<int> _dropCollectQueue;  // IDs that were used last, oldest first
  int _canDropCollectSetCount = -1;
  int _canDropCount = 3;
  /// True from the moment when a collectible leaves the board until the board has `_canDropCount` collectibles again.
  /// The first collectible that leaves prevents new ones in the current move. Further collectibles that leave during
  /// this time don't.
  bool _startDrop = false;
};
