/*
 * Both classes replace the single pop group of the base class with one PuzzlePopGroupLine per
 * direction, started from the cell of the piece or, if it has already left the board, from its
 * last cell.
 */
#include "puzzle/elements/items/PuzzleItemNodeLine.h"

#include "puzzle/model/LevelStore.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/view/items/GamePuzzleNodeItemMerged.h"

PuzzleItemNodeLine::PuzzleItemNodeLine(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey)) {}

void PuzzleItemNodeLine::TriggerItemPop() {
  for (PuzzlePopGroupLine* line : PuzzlePopGroupLine::CreatPopGroupLine(Type == NodeType::V1, CurrentOrLastBlock(), 0))
    line->Pop();
}

PuzzleItemNodeMergeLineLine::PuzzleItemNodeMergeLineLine(const NodeKey& key, PuzzleBlockInstance& block,
                                                         ItemKey itemKey)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey)) {}

void PuzzleItemNodeMergeLineLine::TriggerItemPop() {
  std::optional<int> id;
  for (PopPattern way : PuzzlePopGroupLine::FourWays) {
    auto* line = LevelStore::Make<PuzzlePopGroupLine>(ItemName(), CurrentOrLastBlock(), way, Offset, Range);
    // All four lines take the id of the first one, and they need it before Pop() so that their
    // hits count as one pop.
    if (!id) id = line->ID();
    line->SetID(*id);
    line->Pop();
    // The callback lets the view hand the line its scene object.
    CurrentOrLastView().As<GamePuzzleNodeItemMergeHV>()->ShowTriggerItemPopEffect(
        line, PuzzlePopGroupLine::DirectionOf(way), {line, &PuzzlePopGroupLine::SetGameScene});
  }
}
