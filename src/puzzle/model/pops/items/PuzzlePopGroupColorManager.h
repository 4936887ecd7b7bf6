#pragma once
#include "framework/SimpleSingleton.h"
#include "puzzle/model/NodeValue.h"

class PuzzleBlockInstance;

/// Makes sure that rainbow balls that pop at the same time choose different colours.
class PuzzlePopGroupColorManager : public SimpleSingleton<PuzzlePopGroupColorManager> {
 public:
  /// Releases all reserved colours. Called when a level starts.
  void Reset();
  /// These two functions reserve the colour that they return, until RemoveFromNodeValueList() releases it. They return
  /// None if every colour on the board is reserved.
  NodeValue GetAllColorMaxNodeValue(PuzzleBlockInstance& block);
  NodeValue GetAllColorRandNodeValue(PuzzleBlockInstance& block);
  void RemoveFromNodeValueList(NodeValue value);
  /// Counts the pieces of each colour in the region that is being played. Leaves out reserved colours.
  void FreshNodeLists(PuzzleBlockInstance& block);
  /// True if a colour with this number of pieces can be chosen. Reserves nothing.
  static bool Accept(int count);

 private:
  static constexpr int Colours = static_cast<int>(NodeValue::Count);
  NodeValue ReserveColour(int colour);

  std::array<bool, Colours> _popingValues{};
  std::vector<int> _nodeCounts = std::vector<int>(Colours);
};
