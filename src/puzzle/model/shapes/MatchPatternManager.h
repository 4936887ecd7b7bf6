#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/FastVector2Int.h"

/// A shape of pieces of one colour, and the special piece it makes.
struct MatchPattern {
  NodeType ItemType = NodeType::None;
  std::vector<FastVector2Int> PriorityList;    // its cells; the first is its anchor
  std::vector<FastVector2Int> MatchPointList;  // those in which one swap can complete it
};

/// The catalogue of shapes. Wherever several fit, the earlier one wins.
class MatchPatternManager : public SimpleSingleton<MatchPatternManager> {
 public:
  const std::vector<MatchPattern>& GetShapeList();
  /// For None the plain square comes too.
  std::vector<MatchPattern> GetShapeListIn(NodeType itemType);
  /// The shapes of the next weaker special piece; empty when there is none.
  std::vector<MatchPattern> GetShapeListBelow(NodeType itemType);
  bool IsNoLessPriority(NodeType itemType1, NodeType itemType2);
  static bool IsItemSame(NodeType nodeType1, NodeType nodeType2);

 private:
  void InitShapeList();
  void Add(int rotateCount, NodeType itemType, std::vector<FastVector2Int> priorityList);
  static std::vector<FastVector2Int> RotateList(std::vector<FastVector2Int> list);
  static std::vector<FastVector2Int> GetMatchPointList(const std::vector<FastVector2Int>& priorityList);

  std::vector<MatchPattern> _matchPatternList;
};
