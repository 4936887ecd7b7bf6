#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/pops/PopBlockListInfo.h"
#include "puzzle/model/shapes/PopPattern.h"

class PatternFunc;
class PuzzlePopGroup;

/// The cells that a pattern hits around a trigger cell, grouped by the step in which they pop. `offset` and `range`
/// must have the same number of entries:
/// - For an area, `offset` lists its rows, and `range` the width of each row.
/// - For lines, `offset` lists parallel lines. The values of `range` are ignored.
class PuzzlePatternGroup {
 public:
  using Pattern = PopPattern;

  static inline const std::vector<int> Offset1{0};
  static inline const std::vector<int> OffsetMinus1{-1};
  static inline const std::vector<int> OffsetAdd1{1};
  static inline const std::vector<int> Offset3{-1, 0, 1};
  static inline const std::vector<int> Offset5{-2, -1, 0, 1, 2};
  static inline const std::vector<int> Offset7{-3, -2, -1, 0, 1, 2, 3};
  static inline const std::vector<int> RangeUnimitedLine1{0};
  static inline const std::vector<int> RangeLimitedLine1_3{3};
  static inline const std::vector<int> RangeLimitedLine1_5{5};
  static inline const std::vector<int> RangeUnlimitedLine3{0, 0, 0};
  static inline const std::vector<int> RangeCross1{1};
  static inline const std::vector<int> RangeCross3{1, 3, 1};
  static inline const std::vector<int> RangeCross5{3, 5, 5, 5, 3};
  static inline const std::vector<int> RangeCross7{3, 5, 7, 7, 7, 5, 3};
  static inline const std::vector<int> RangeCross7Plus{5, 7, 7, 7, 7, 7, 5};
  static inline const std::vector<int> RangeDiamond{1, 3, 5, 3, 1};
  static inline const std::vector<int> RangeArea1{1};
  static inline const std::vector<int> RangeArea3{3, 3, 3};
  static inline const std::vector<int> RangeArea5{5, 5, 5, 5, 5};
  static inline const std::vector<int> RangeArea7{7, 7, 7, 7, 7, 7, 7};

  PuzzlePatternGroup(PuzzleBlockInstance& trigger, PopPattern pat, const std::vector<int>& offset,
                     const std::vector<int>& range, Link<PuzzlePopGroup> group, NodeValue value, bool includeSelf);

  PopBlockListInfo BlockInfo{0};
  ::BlockList BlockList;

 private:
  static std::vector<Shared<PatternFunc>> SetupPatterns(PuzzleBlockInstance& triggerBlock, PopPattern pat,
                                                        const std::vector<int>& offset, const std::vector<int>& range,
                                                        NodeValue value);
  void CollectBlockInfo(PuzzleBlockInstance& triggerBlock, const std::vector<Shared<PatternFunc>>& patterns,
                        bool includeSelf);
  void AddBlock(PuzzleBlockInstance& blockInstance, int index);
};
