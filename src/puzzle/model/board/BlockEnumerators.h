#pragma once

class PuzzleBlockInstance;

/// A place in a list of cells, for scripts. Who only walks the list once writes `for (auto* block : cells)`.
class PuzzleBoardAllBlockEnumerator {
 public:
  explicit PuzzleBoardAllBlockEnumerator(const std::vector<PuzzleBlockInstance*>& blocks) : _blocks(blocks) {}

  bool MoveNext() { return ++_index < std::ssize(_blocks); }
  /// None before the first cell and behind the last.
  PROPERTY PuzzleBlockInstance* Current() const {
    return _index >= 0 && _index < std::ssize(_blocks) ? _blocks[_index] : nullptr;
  }
  void StepBack() { --_index; }
  void Clear() { _index = -1; }
  const std::vector<PuzzleBlockInstance*>& GetAllBlocks() const { return _blocks; }

  std::vector<PuzzleBlockInstance*>::const_iterator begin() const { return _blocks.begin(); }
  std::vector<PuzzleBlockInstance*>::const_iterator end() const { return _blocks.end(); }

 protected:
  std::vector<PuzzleBlockInstance*> _blocks;
  int _index = -1;
};

/// The same over the cells of one region.
class PuzzleBoardActiveBlockEnumerator : public PuzzleBoardAllBlockEnumerator {
 public:
  explicit PuzzleBoardActiveBlockEnumerator(const std::vector<PuzzleBlockInstance*>& blocks)
      : PuzzleBoardAllBlockEnumerator(blocks) {}

  /// The next step gives the cell behind it; the first one, when it is not in the list.
  void SeekTo(const PuzzleBlockInstance* block) {
    auto found = std::find(begin(), end(), block);
    _index = found == end() ? -1 : static_cast<int>(found - begin());
  }
};
