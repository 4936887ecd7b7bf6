#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/model/NodeValue.h"

class PuzzleBlockInstance;

/// Keeps colour-all pieces that go off together from choosing the same colour.
class PuzzlePopGroupColorManager : public SimpleSingleton<PuzzlePopGroupColorManager> {
 public:
  /// When a level starts.
  void Reset();
  /// Both mark the colour they give as taken, and give None when no free one is on the board.
  NodeValue GetAllColorMaxNodeValue(PuzzleBlockInstance& block);
  NodeValue GetAllColorRandNodeValue(PuzzleBlockInstance& block);
  void RemoveFromNodeValueList(NodeValue value);
  void FreshNodeLists(PuzzleBlockInstance& block);
  static bool Accept(int count);

 private:
  static constexpr int Colours = static_cast<int>(NodeValue::Count);
  NodeValue Take(int colour);

  std::array<bool, Colours> _popingValues{};
  std::vector<int> _nodeCounts = std::vector<int>(Colours);
};
