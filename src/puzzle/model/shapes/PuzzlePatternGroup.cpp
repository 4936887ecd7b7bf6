#include "puzzle/model/shapes/PuzzlePatternGroup.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/shapes/PatternFunc.h"

PuzzlePatternGroup::PuzzlePatternGroup(PuzzleBlockInstance& trigger, PopPattern pat, const std::vector<int>& offset,
                                       const std::vector<int>& range, Link<PuzzlePopGroup>, NodeValue value,
                                       bool includeSelf) {
  CollectBlockInfo(trigger, SetupPatterns(trigger, pat, offset, range, value), includeSelf);
}

std::vector<Shared<PatternFunc>> PuzzlePatternGroup::SetupPatterns(PuzzleBlockInstance& triggerBlock, PopPattern pat,
                                                                   const std::vector<int>& offset,
                                                                   const std::vector<int>& range, NodeValue value) {
  if (offset.size() != range.size()) return {};
  if (IsLine(pat)) {
    PuzzleDir dir = PuzzleDirUtility::PatternToOrientation(pat);
    std::vector<Shared<PatternFunc>> lines;
    for (int aside : offset) lines.push_back(std::make_shared<PatternFunLineDir>(OffsetOf(dir).x == 0, dir, aside));
    return lines;
  }
  switch (pat) {
    case PopPattern::Cross:
    case PopPattern::Area:
      return {std::make_shared<PatternFunArea>(triggerBlock, offset, range)};
    case PopPattern::NodeColor:
      return {std::make_shared<PatternFuncColor>(value)};
    case PopPattern::All:
      return {std::make_shared<PatternFuncAll>()};
    case PopPattern::PresetGroupID:
      return {std::make_shared<PatternFuncSamePresetGroup>(triggerBlock.PresetGroupID)};
    default:
      return {};
  }
}

void PuzzlePatternGroup::CollectBlockInfo(PuzzleBlockInstance& triggerBlock,
                                          const std::vector<Shared<PatternFunc>>& patterns, bool includeSelf) {
  for (PuzzleBlockInstance* block : triggerBlock.ParentBoard()->ActiveBlocks()) {
    if (block == &triggerBlock) {
      if (includeSelf) AddBlock(*block, 0);
      continue;
    }
    auto test = std::ranges::find_if(patterns, [&](const auto& one) { return one->Compare(triggerBlock, *block); });
    if (test != patterns.end()) AddBlock(*block, (*test)->GetIndex(triggerBlock, *block));
  }
  BlockInfo.ExtraBlockList = ExtraPopListFinder::InitExtraPopList(BlockList);
}

void PuzzlePatternGroup::AddBlock(PuzzleBlockInstance& blockInstance, int index) {
  BlockInfo.AddMainPopListItem(index, blockInstance);
  BlockList.push_back(&blockInstance);
}
