/*
 * Chooses the picture of each corner tile from the cells around it and passes it to the board's
 * PanStateManager. Refresh goes from a changed cell to the anchors whose tiles touch it, and Reset
 * then draws or removes each tile. Refresh must come after the change, because `check` is asked at
 * once.
 */
#include "puzzle/elements/layers/SpliceUtility.h"

#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/layers/GameStatePan.h"

namespace {

// A tile lies to the lower right of its anchor, so the tiles that touch a cell belong to the cell
// itself and to those above, left and above left.
constexpr PuzzleDir Anchors[] = {PuzzleDir::None, PuzzleDir::Up, PuzzleDir::Left, PuzzleDir::UpLeft};
// The order fixes the bits of the picture index: positions 0 to 3 give 1, 2, 4 and 8.
constexpr PuzzleDir Window[] = {PuzzleDir::None, PuzzleDir::Right, PuzzleDir::Down, PuzzleDir::DownRight};
constexpr int ShadowIndexOffset = 16;

}  // namespace

void SpliceUtility::Refresh(PuzzleBlockInstance& block, const std::string& name, const Check& check, int groupId) {
  for (PuzzleDir dir : Anchors)
    if (PuzzleBlockInstance* anchor = block.GetCoordNeighbour(dir)) Reset(*anchor, name, check, groupId);
}

void SpliceUtility::Reset(PuzzleBlockInstance& anchor, const std::string& name, const Check& check, int groupId) {
  int index = GetSpriteIndex(anchor, check);
  // Both 0 and 16 mean that no cell around the corner is covered, so shading alone never keeps a
  // tile.
  if (index % ShadowIndexOffset == 0)
    Remove(anchor, name, groupId);
  else
    anchor.ParentBoard()->PanStateManager()->GetGameState(anchor, name, groupId)->ReSet(index);
}

// For an anchor at (1, 2), 1 ^ 2 is 3, which is odd, so the index starts at 16. If the anchor and
// the cell below are covered, 1 and 4 are added, which gives 21. Cells outside the board count as
// uncovered.
int SpliceUtility::GetSpriteIndex(PuzzleBlockInstance& anchor, const Check& check) {
  int index = HasShadow(&anchor) * ShadowIndexOffset;
  for (int bit = 0; bit < std::ssize(Window); ++bit) {
    PuzzleBlockInstance* block = anchor.GetCoordNeighbour(Window[bit]);
    if (block && check(block)) index |= 1 << bit;
  }
  return index;
}

int SpliceUtility::HasShadow(const PuzzleBlockInstance* block) {
  return block ? (block->Coord.x ^ block->Coord.y) & 1 : 2;
}

void SpliceUtility::Remove(PuzzleBlockInstance& block, const std::string& name, int groupId) {
  block.ParentBoard()->PanStateManager()->RemoveGameState(block, name, groupId);
}

void SpliceUtility::Delete(PuzzleBlockInstance& block, const std::string& name) {
  for (PuzzleDir dir : Anchors)
    if (PuzzleBlockInstance* anchor = block.GetCoordNeighbour(dir)) Remove(*anchor, name);
}

void SpliceUtility::Clear(const std::string& name) {
  Ref<PuzzleSceneInstance> scene = PuzzleGameMain::PuzzleScene();
  if (scene && scene->CurrentBoard()) scene->CurrentBoard()->PanStateManager()->ClearGameState(name);
}
