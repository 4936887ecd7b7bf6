/*
 * Launches twelve lines, three for each of four directions. The horizontal ones start at once, the
 * vertical ones after a configured delay, and all share the id of the first line. Without a view,
 * the lines still pop.
 */
#include "puzzle/elements/items/PuzzleItemNodeMergedLineArea.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/patterns/PuzzlePopGroupLine.h"
#include "puzzle/view/items/GamePuzzleNodeItemMerged.h"

namespace {

constexpr std::array<FastVector2Int, 3> VList{{{0, 0}, {0, 1}, {0, -1}}};  // own row, row above, row below
constexpr std::array<FastVector2Int, 3> HList{{{0, 0}, {-1, 0}, {1, 0}}};

}  // namespace

// Remembers the cell from the start, since the vertical lines begin later, when the piece may have
// left the board.
PuzzleItemNodeMergedLineArea::PuzzleItemNodeMergedLineArea(const NodeKey& key, PuzzleBlockInstance& block,
                                                           ItemKey itemKey)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey)), _startPopBlock(&block) {}

FastVector2Int PuzzleItemNodeMergedLineArea::LineStartOffset(PopPattern line, int index) {
  // Vertical lines lie side by side in x, horizontal ones in y. An index outside 0 to 2 throws.
  return (line == PopPattern::LineUp || line == PopPattern::LineDown ? HList : VList).at(index);
}

void PuzzleItemNodeMergedLineArea::BindSceneNode(Ref<GamePuzzleNode> view) {
  PuzzleItemNodeInstance::BindSceneNode(view);
  _gameNode = view.As<GamePuzzleNodeItemMergeLineArea>();
}

void PuzzleItemNodeMergedLineArea::TriggerItemPop() {
  PopHorizontal();
  FrameLogicTimer::Instance()->StartTimer(
      EliminateConfiguration::Instance()->LineEffectProperty.LineAreaDelayBetweenDir,
      {this, &PuzzleItemNodeMergedLineArea::PopVertical});
}

void PuzzleItemNodeMergedLineArea::PopHorizontal() {
  GenerateDirPopGroup(PopPattern::LineLeft);
  GenerateDirPopGroup(PopPattern::LineRight);
  if (_gameNode) _gameNode->OnPopHorizontal();
}

void PuzzleItemNodeMergedLineArea::PopVertical() {
  GenerateDirPopGroup(PopPattern::LineUp);
  GenerateDirPopGroup(PopPattern::LineDown);
  if (_gameNode) _gameNode->OnPopVertical();
}

void PuzzleItemNodeMergedLineArea::GenerateDirPopGroup(PopPattern pattern) {
  for (int index = 0; index < std::ssize(VList); ++index) {
    FastVector2Int aside = LineStartOffset(pattern, index);
    // One of the two components is always 0, so the sum is the signed shift. LineLeft with index 2
    // gives 0 + -1 = -1, the row below; LineUp with index 2 gives 1 + 0 = 1.
    PuzzlePopGroupLine* line = PuzzlePopGroupLine::Create("ItemLineArea", *_startPopBlock, pattern, aside.x + aside.y);
    line->StrangeSpawnPoint = true;
    // Kept in a member because PopVertical() runs in a later call and must reuse the same id.
    if (!_groupID) _groupID = line->ID();
    line->SetID(*_groupID);
    line->Pop();
    if (_gameNode) _gameNode->OnMissileLaunch(pattern, index, {line, &PuzzlePopGroupLine::SetGameScene});
  }
}
