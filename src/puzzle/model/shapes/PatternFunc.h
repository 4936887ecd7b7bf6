#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/FastVector2Int.h"
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;

/// Decides whether a cell belongs to the pattern around a base cell, and in which step it pops.
class PatternFunc {
 public:
  virtual ~PatternFunc() = default;
  /// True if the cell `compareNode` belongs to the pattern around `baseBlock`.
  virtual bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const = 0;
  /// Returns the step in which the cell `compareNode` pops, counted from 0.
  virtual int GetIndex(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const;
};

/// Accepts every cell. The cells pop in rings around the base cell.
class PatternFuncAll : public PatternFunc {
 public:
  bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;
  int GetIndex(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;
};

class PatternFunArea : public PatternFuncAll {
 public:
  PatternFunArea(PuzzleBlockInstance& block, const std::vector<int>& offset, const std::vector<int>& range);
  bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;

 private:
  std::vector<int> _matchCoordList;
};

class PatternFuncSamePresetGroup : public PatternFuncAll {
 public:
  explicit PatternFuncSamePresetGroup(int groupID);
  bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;

 private:
  int _groupID;
};

/// A line from the base cell to the edge of the board. `offset` moves the line sideways by this number of cells.
class PatternFunLineDir : public PatternFunc {
 public:
  PatternFunLineDir(bool isVer, PuzzleDir dir, int offset);
  bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;
  int GetIndex(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;

 private:
  bool _isVer;
  PuzzleDir _dir;
  int _offset;
};

class PatternFuncColor : public PatternFunc {
 public:
  explicit PatternFuncColor(NodeValue value);
  /// Ignores `baseBlock`: accepts normal pieces of the colour that the constructor got.
  bool Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const override;

 private:
  NodeValue mValue;
};
