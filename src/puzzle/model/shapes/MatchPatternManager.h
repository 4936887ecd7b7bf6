#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/FastVector2Int.h"

/// A shape of pieces of one colour, and the special piece that it creates.
struct MatchPattern {
  NodeType ItemType = NodeType::None;
  std::vector<FastVector2Int> PriorityList;    // cells, in order of preference for the special piece
  std::vector<FastVector2Int> MatchPointList;  // the cells where one swap can complete the shape
};

/// The list of all shapes. If several shapes fit, the first one in the list is used.
class MatchPatternManager : public SimpleSingleton<MatchPatternManager> {
 public:
  const std::vector<MatchPattern>& GetShapeList();
  /// Returns the shapes that create this special piece. For None, returns the line of three pieces, which creates no
  /// special piece, and the square of four pieces.
  std::vector<MatchPattern> GetShapeListIn(NodeType itemType);
  /// Returns the shapes that create the next weaker special piece, or an empty list if there is none.
  std::vector<MatchPattern> GetShapeListBelow(NodeType itemType);
  bool IsNoLessPriority(NodeType itemType1, NodeType itemType2);
  /// If `nodeType1` is HV1, returns true for H1 and V1, but not for HV1.
  static bool IsItemSame(NodeType nodeType1, NodeType nodeType2);

 private:
  void InitShapeList();
  void Add(int rotateCount, NodeType itemType, std::vector<FastVector2Int> priorityList);
  static std::vector<FastVector2Int> RotateList(std::vector<FastVector2Int> list);
  static std::vector<FastVector2Int> GetMatchPointList(const std::vector<FastVector2Int>& priorityList);

  std::vector<MatchPattern> _matchPatternList;
};
