#include "puzzle/model/pops/patterns/PuzzlePopGroupItem.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"

PuzzlePopGroupItem::PuzzlePopGroupItem(const std::string& name, PuzzleBlockInstance& triggerBlock, PopPattern pat,
                                       const std::vector<int>& offset, const std::vector<int>& range)
    : PuzzlePopGroupPattern(name, EliminateType::Item, triggerBlock, pat, offset, range) {
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupType PuzzlePopGroupItem::GroupType() const { return PuzzlePopGroupType::Item; }

PuzzlePoppingMethod PuzzlePopGroupItem::CreatePoppingMethod() {
  return WithPattern(CreatePlainHit(EliminateType::Item));
}
