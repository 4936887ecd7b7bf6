#pragma once

class PuzzleBlockInstance;

/// Iterator over a list of cells, for scripts: `while cells:MoveNext() do … cells.Current … end`. C++ code can use a
/// simple loop: `for (auto* block : cells)`.
class PuzzleBoardAllBlockEnumerator {
 public:
  explicit PuzzleBoardAllBlockEnumerator(const std::vector<PuzzleBlockInstance*>& blocks) : _blocks(blocks) {}

  bool MoveNext() { return ++_index < std::ssize(_blocks); }
  /// Returns null before the first cell and after the last one.
  PROPERTY PuzzleBlockInstance* Current() const {
    return _index >= 0 && _index < std::ssize(_blocks) ? _blocks[_index] : nullptr;
  }
  void StepBack() { --_index; }
  /// Goes back to the start. The list of cells stays the same.
  void Clear() { _index = -1; }
  const std::vector<PuzzleBlockInstance*>& GetAllBlocks() const { return _blocks; }

  std::vector<PuzzleBlockInstance*>::const_iterator begin() const { return _blocks.begin(); }
  std::vector<PuzzleBlockInstance*>::const_iterator end() const { return _blocks.end(); }

 protected:
  std::vector<PuzzleBlockInstance*> _blocks;
  int _index = -1;
};

/// Iterator over the cells of one region.
class PuzzleBoardActiveBlockEnumerator : public PuzzleBoardAllBlockEnumerator {
 public:
  explicit PuzzleBoardActiveBlockEnumerator(const std::vector<PuzzleBlockInstance*>& blocks)
      : PuzzleBoardAllBlockEnumerator(blocks) {}

  /// Moves to this cell, so that MoveNext() continues with the cell after it. If the list doesn't contain this cell,
  /// MoveNext() continues with the first one.
  void SeekTo(const PuzzleBlockInstance* block) {
    auto found = std::find(begin(), end(), block);
    _index = found == end() ? -1 : static_cast<int>(found - begin());
  }
};
