#include "puzzle/elements/spreading/Growth.h"

#include "framework/random/TesselRandom.h"
#include "puzzle/elements/planes/PlaneUtility.h"

using Is = BlockListHelper;

void Growth::InitCellCount(const BlockList& blocks, const Is::BlockFilter& isOwn) {
  _cellCount = static_cast<int>(Is::GetBlocks(blocks, {Is::FilterActiveSceneBlock, isOwn}).size());
  _canSpread = _cellCount > 0;
}

int Growth::RecountAndGetChange(const BlockList& blocks, const Is::BlockFilter& isOwn,
                                const Is::BlockFilter& isShielded) {
  BlockList aimedAt = PlaneUtility::GetAllTargetingBlock();
  auto stays = [&](PuzzleBlockInstance* block) { return !std::ranges::count(aimedAt, block) || isShielded(block); };
  int now = static_cast<int>(Is::GetBlocks(blocks, {Is::FilterActiveSceneBlock, isOwn, stays}).size());
  return now - std::exchange(_cellCount, now);
}

PuzzleBlockInstance* Growth::RandomOf(const BlockList& candidates) {
  if (candidates.empty()) return nullptr;
  return candidates[MarlowFramework::TesselRandom::Range(0, static_cast<int>(candidates.size()))];
}
