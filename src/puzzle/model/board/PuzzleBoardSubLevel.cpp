/*
 * Collects the cells of one rectangle of the board and passes them, with the region's targets, to
 * the drop limits. The setup has a fixed order: Init() supplies the rectangle and the level data,
 * InitBlocks() needs the rectangle, InitTarget() needs the level data, and InitGenerator() reads
 * the cells, the targets and the board, so it comes last.
 */
#include "puzzle/model/board/PuzzleBoardSubLevel.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"

void PuzzleBoardSubLevel::Init(const GameLevelData&, const SubLevelData& data) {
  _data = &data;
  Rect = FastRectInt(data.Rect);
}

void PuzzleBoardSubLevel::InitBlocks(PuzzleBoard& parent) {
  _parent = &parent;
  // The upper bounds are exclusive. In a region three cells wide, the cell at (xMin + 1, yMin + 1)
  // gets index 1 * 3 + 1 = 4 in `_blocks`.
  for (int y = Rect.yMin; y < Rect.yMax; ++y) {
    for (int x = Rect.xMin; x < Rect.xMax; ++x) {
      Link<PuzzleBlockInstance> block = parent.GetBlock(x, y);
      // Both flags start as true, and a single cell that is not a hole clears the flag of its row
      // for good.
      if (y == Rect.yMin) isTopRowInvalid &= block->InvalidBlock;
      if (y == Rect.yMax - 1) isBottomRowInvalid &= block->InvalidBlock;
      _blocks.push_back(block);
    }
  }
}

void PuzzleBoardSubLevel::InitGenerator() { DropGenerator.Init(_blocks, _target, _parent->DropProp.Drops); }

void PuzzleBoardSubLevel::InitTarget() { LoadTarget(_data->Targets); }

void PuzzleBoardSubLevel::LoadTarget(const std::vector<LevelData::LevelTarget>& targets) {
  _target.Init(targets, *this);
}

bool PuzzleBoardSubLevel::ContainsBlock(int x, int y) const { return Rect.Contains(x, y); }

bool PuzzleBoardSubLevel::ContainsBlock(FastVector2Int coord) const { return Rect.Contains(coord.x, coord.y); }

PuzzleBoardActiveBlockEnumerator PuzzleBoardSubLevel::GetBlockEnumrator() const {
  return PuzzleBoardActiveBlockEnumerator(_blocks);
}

Vector2 PuzzleBoardSubLevel::GetCenterPosition() const { return Rect.Center(); }

std::vector<LevelData::LevelTarget> PuzzleBoardSubLevel::GetTargets() { return _target.GetTargets(); }

// Compares the board too, because cells of different boards can have the same coordinates.
bool PuzzleBoardSubLevel::ResponseFor(const PuzzleBlockInstance& block) const {
  return block.ParentBoard() == _parent && ContainsBlock(block.Coord);
}

void PuzzleBoardSubLevel::OnEnable() {
  for (PuzzleBlockInstance* block : _blocks) block->MarkAsCurrentBlock(true);
}

void PuzzleBoardSubLevel::OnDisable() {
  for (PuzzleBlockInstance* block : _blocks) block->MarkAsCurrentBlock(false);
}

// Only tests. The piece can be counted until AddDropOut() stores its pointer.
bool PuzzleBoardSubLevel::CanAddDropOut(PuzzleNodeInstance* node) {
  return _target.ContainsDropOut() && !std::ranges::count(_dropOuts, node);
}

void PuzzleBoardSubLevel::AddDropOut(PuzzleNodeInstance* node) { _dropOuts.push_back(node); }
