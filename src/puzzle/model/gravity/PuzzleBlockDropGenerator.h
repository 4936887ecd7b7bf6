#pragma once
#include "puzzle/model/board/BlockList.h"

class PuzzleTargetHandler;
namespace LevelData {
struct DropSetConfig;
}

/// A region's ration of collectibles: one a move at most, from the sources in turn, a few on the board at a time, and
/// no more than the target needs. A step is the number of moves left.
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
  int _preDropCollect = 0;             // on the board now
  std::vector<int> _dropCollectQueue;  // the sources used last, oldest first
  int _canDropCollectSetCount = -1;
  int _canDropCount = 3;
  bool _startDrop = false;  // a move has been sat out since the board was last full
};
