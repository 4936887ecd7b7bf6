#include "puzzle/model/shapes/MatchPatternManager.h"

namespace {

struct BaseShape {
  NodeType item;
  int turns;  // number of additional copies, each rotated by another 90°
  std::vector<FastVector2Int> cells;
};

// If several shapes fit, the first one decides which special piece a match creates. If the match was not made by a
// swap, the special piece appears in the first cell of the shape that can hold it.
std::vector<BaseShape> BaseShapes() {
  using enum NodeType;
  return {
      {All, 3, {{2, 2}, {0, 2}, {1, 2}, {2, 0}, {2, 1}, {2, 3}, {2, 4}, {3, 2}, {4, 2}}},
      {All, 3, {{1, 2}, {0, 2}, {1, 0}, {1, 1}, {1, 3}, {1, 4}, {2, 2}, {3, 2}}},
      {All, 3, {{0, 2}, {0, 1}, {0, 3}, {0, 4}, {1, 2}, {2, 2}, {0, 0}, {3, 2}}},
      {All, 3, {{1, 2}, {1, 0}, {1, 1}, {1, 3}, {0, 2}, {1, 4}, {2, 2}}},
      {All, 3, {{0, 2}, {0, 1}, {0, 3}, {0, 4}, {1, 2}, {2, 2}, {0, 0}}},
      {All, 1, {{0, 2}, {0, 1}, {0, 3}, {0, 0}, {0, 4}}},
      {Area3, 3, {{2, 1}, {0, 1}, {1, 1}, {2, 0}, {2, 2}, {2, 3}, {3, 1}}},
      {Area3, 3, {{2, 0}, {0, 0}, {1, 0}, {2, 1}, {2, 2}, {2, 3}, {3, 0}}},
      {Area3, 3, {{1, 0}, {0, 0}, {1, 1}, {1, 2}, {1, 3}, {2, 0}, {3, 0}}},
      {Area3, 3, {{1, 0}, {1, 1}, {0, 0}, {1, 2}, {2, 0}, {1, 3}}},
      {Area3, 3, {{1, 1}, {1, 0}, {0, 1}, {1, 2}, {2, 1}, {1, 3}}},
      {Area3, 3, {{2, 0}, {1, 0}, {2, 1}, {3, 0}, {2, 2}, {0, 0}}},
      {Area3, 3, {{1, 0}, {2, 0}, {1, 1}, {3, 0}, {1, 2}, {0, 0}}},
      {Area3, 3, {{0, 0}, {1, 0}, {0, 1}, {2, 0}, {0, 2}}},
      {Area3, 3, {{1, 0}, {0, 0}, {2, 0}, {1, 1}, {1, 2}}},
      {Area3, 3, {{1, 1}, {1, 0}, {2, 1}, {0, 1}, {1, 2}}},
      {H1, 0, {{0, 1}, {0, 2}, {0, 0}, {0, 3}}},  // a vertical line makes a horizontal rocket, and vice versa
      {V1, 0, {{1, 0}, {2, 0}, {0, 0}, {3, 0}}},
      {Cross, 3, {{0, 0}, {0, 1}, {1, 0}, {1, 1}, {2, 0}}},
      {Cross, 3, {{0, 0}, {0, 1}, {1, 0}, {1, 1}, {2, 1}}},
      {Cross, 0, {{0, 0}, {0, 1}, {1, 0}, {1, 1}}},
      {None, 1, {{0, 0}, {0, 1}, {0, 2}}},
  };
}

/// True if the cells contain a match: three in a line, or a square of four.
bool HoldsMatch(const std::vector<FastVector2Int>& cells) {
  return std::ranges::any_of(cells, [&](FastVector2Int cell) {
    auto has = [&](int dx, int dy) { return std::ranges::count(cells, cell + FastVector2Int(dx, dy)) > 0; };
    return (has(1, 0) && has(2, 0)) || (has(0, 1) && has(0, 2)) || (has(1, 0) && has(0, 1) && has(1, 1));
  });
}

}  // namespace

const std::vector<MatchPattern>& MatchPatternManager::GetShapeList() {
  if (_matchPatternList.empty()) InitShapeList();
  return _matchPatternList;
}

std::vector<MatchPattern> MatchPatternManager::GetShapeListIn(NodeType itemType) {
  std::vector<MatchPattern> shapes;
  for (const MatchPattern& shape : GetShapeList()) {
    bool square = shape.ItemType == NodeType::Cross && shape.PriorityList.size() == 4;
    if (IsItemSame(itemType, shape.ItemType) || (itemType == NodeType::None && square)) shapes.push_back(shape);
  }
  return shapes;
}

std::vector<MatchPattern> MatchPatternManager::GetShapeListBelow(NodeType itemType) {
  const auto& shapes = GetShapeList();
  for (size_t at = 1; at < shapes.size(); ++at)
    if (shapes[at - 1].ItemType == itemType && shapes[at].ItemType != itemType)
      return GetShapeListIn(shapes[at].ItemType);
  return {};
}

bool MatchPatternManager::IsNoLessPriority(NodeType itemType1, NodeType itemType2) {
  for (const MatchPattern& shape : GetShapeList()) {
    if (shape.ItemType == itemType1) return true;
    if (shape.ItemType == itemType2) return false;
  }
  return false;
}

bool MatchPatternManager::IsItemSame(NodeType nodeType1, NodeType nodeType2) {
  if (nodeType1 == NodeType::HV1) return nodeType2 == NodeType::H1 || nodeType2 == NodeType::V1;
  return nodeType1 == nodeType2;
}

void MatchPatternManager::InitShapeList() {
  _matchPatternList.clear();
  for (const BaseShape& shape : BaseShapes()) Add(shape.turns, shape.item, shape.cells);
}

void MatchPatternManager::Add(int rotateCount, NodeType itemType, std::vector<FastVector2Int> priorityList) {
  for (int turn = 0; turn <= rotateCount; ++turn) {
    _matchPatternList.push_back({itemType, priorityList, GetMatchPointList(priorityList)});
    priorityList = RotateList(priorityList);
  }
}

std::vector<FastVector2Int> MatchPatternManager::RotateList(std::vector<FastVector2Int> list) {
  int top = 0;
  for (FastVector2Int cell : list) top = std::max(top, cell.y);
  for (FastVector2Int& cell : list) cell = {top - cell.y, cell.x};
  return list;
}

std::vector<FastVector2Int> MatchPatternManager::GetMatchPointList(const std::vector<FastVector2Int>& priorityList) {
  std::vector<FastVector2Int> points;
  for (FastVector2Int cell : priorityList) {
    auto rest = priorityList;
    std::erase(rest, cell);
    // Leave out this cell if the other cells are already a match: they would have popped before the swap.
    if (!HoldsMatch(rest)) points.push_back(cell);
  }
  return points;
}
