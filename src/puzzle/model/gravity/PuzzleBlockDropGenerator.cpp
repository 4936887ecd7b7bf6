/*
 * Keeps the counts and the queue of IDs that decide whether a collectible may be created. Init()
 * derives the counts from the level, the cells and the targets. CanDropCollect() only reads this
 * state, so it stays correct only if creations are reported to UseDrop() and departures to
 * DropCollectDropOut().
 */
#include "puzzle/model/gravity/PuzzleBlockDropGenerator.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/targets/PuzzleTargetHandler.h"
#include "puzzle/play/run/PuzzleGameMain.h"

void PuzzleBlockDropGenerator::Init(const BlockList& blocks, const PuzzleTargetHandler& targetHandler,
                                    const std::vector<LevelData::DropSetConfig>& dropSets) {
  _canDropCount = PuzzleGameMain::Instance()->Level->Data()->ComplementDropCollectCount;
  CalDropCollect(blocks, targetHandler);
  CalDropCollectCount(dropSets);
}

void PuzzleBlockDropGenerator::CalDropCollect(const BlockList& blocks, const PuzzleTargetHandler& targetHandler) {
  _preDropCollect = std::ranges::count_if(blocks, [](const PuzzleBlockInstance* block) {
    return block->StayingNode && block->StayingNode->Type == NodeType::DropCollect;
  });
  // Collectibles already on the board count towards the target: with a target of 5 and 2 on the
  // board, 3 more may be created.
  _needDropCollectCount = targetHandler.GetTargetCounter(GameTargetType::DropCollect) - _preDropCollect;
}

void PuzzleBlockDropGenerator::CalDropCollectCount(const std::vector<LevelData::DropSetConfig>& dropSets) {
  Table<int, bool> ids;
  for (const LevelData::DropSetConfig& set : dropSets)
    for (const LevelData::DropSetTypeData& entry : set.DropList)
      if (entry.Type == LevelData::DropSetSubType::DropCollect) ids.Set(entry.DropCollectConfig.ID, true);
  _canDropCollectSetCount = ids.Count();
}

bool PuzzleBlockDropGenerator::CanDropCollect(int id, int step) const {
  if (_preDropCollect >= _canDropCount || _needDropCollectCount < 1 || step == LastGeneratorDropStep) return false;
  // While the queue is not full, an ID is allowed if it is not in the queue. Then only the oldest
  // is allowed: after 1, 2 and 3 out of three IDs, only 1 may follow, and UseDrop(1) turns the
  // queue into 2, 3, 1.
  if (std::ssize(_dropCollectQueue) < _canDropCollectSetCount) return std::ranges::count(_dropCollectQueue, id) == 0;
  return !_dropCollectQueue.empty() && _dropCollectQueue.front() == id;
}

void PuzzleBlockDropGenerator::UseDrop(int id, int step) {
  if (!_dropCollectQueue.empty() && std::ssize(_dropCollectQueue) >= _canDropCollectSetCount)
    _dropCollectQueue.erase(_dropCollectQueue.begin());
  _dropCollectQueue.push_back(id);
  LastGeneratorDropStep = step;
  --_needDropCollectCount;
  if (++_preDropCollect == _canDropCount) _startDrop = false;
}

void PuzzleBlockDropGenerator::DropCollectDropOut(int step) {
  if (_preDropCollect < 1) return;
  // With a limit of 3, going from 5 to 4 only lowers the count, but going from 3 to 2 also blocks
  // new collectibles for this step.
  if (--_preDropCollect < _canDropCount && !_startDrop) {
    LastGeneratorDropStep = step;
    _startDrop = true;
  }
}
