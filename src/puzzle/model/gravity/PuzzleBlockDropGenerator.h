#pragma once
#include "puzzle/model/board/BlockList.h"

class PuzzleTargetHandler;
namespace LevelData {
struct DropSetConfig;
}

/// Decides when a generator may create a new collectible in a region:
/// - At most one is created per move. `step` is the number of moves left.
/// - At most `_canDropCount` are on the board at a time.
/// - No more are created than the region's target needs.
/// - Each collectible has an ID in the level data (DropCollectProp). An ID is only repeated after all others were used.
class PuzzleBlockDropGenerator : public Tracked {
 public:
  void Init(const BlockList& blocks, const PuzzleTargetHandler& targetHandler,
            const std::vector<LevelData::DropSetConfig>& dropSets);
  bool CanDropCollect(int id, int step) const;
  /// Records that the collectible with this ID has been created.
  void UseDrop(int id, int step);
  /// Records that a collectible has left the board.
  void DropCollectDropOut(int step);

  int LastGeneratorDropStep = std::numeric_limits<int>::max();

 private:
  void CalDropCollect(const BlockList& blocks, const PuzzleTargetHandler& targetHandler);
  /// Counts the different IDs of collectibles, not the collectibles on the board.
  void CalDropCollectCount(const std::vector<LevelData::DropSetConfig>& dropSets);

  int _needDropCollectCount = -1;
  int _preDropCollect = 0;             // collectibles on the board now
  std::vector<int> _dropCollectQueue;  // IDs of the collectibles that were created last, the oldest first
  int _canDropCollectSetCount = -1;
  int _canDropCount = 3;
  /// True from the moment when a collectible leaves the board until `_canDropCount` collectibles are on the board
  /// again. The collectible that sets this flag delays the next new one until the player's next move. Collectibles that
  /// leave while the flag is true cause no further delay.
  bool _startDrop = false;
};
