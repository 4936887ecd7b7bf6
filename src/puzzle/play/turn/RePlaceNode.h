#pragma once
#include "puzzle/model/NodeValue.h"

class PuzzleBlockInstance;
class PuzzleBoard;
class PuzzleNodeInstance;

/// Lays the pieces of a stuck region out anew, with a move and, if it can, without a ready match.
class RePlaceNode {
 public:
  /// The lifted pieces by colour, each list first in, first out.
  using Queues = Table<NodeValue, std::vector<PuzzleNodeInstance*>>;

  static constexpr int MAX_PLACE_TIME = 10;
  static constexpr int DFS_MAX_TIME = 50;

  /// False, with every piece where it was, when no move can be laid out.
  static bool GetLegalReplace(PuzzleBoard& board);
  /// Only brings two pieces of one colour side by side.
  static bool TryToPlaceTwoNode(std::vector<PuzzleBlockInstance*> blocks, std::vector<PuzzleNodeInstance*> nodes,
                                Queues& queues);

 private:
  explicit RePlaceNode(PuzzleBoard& board);
  void FindAllNodeForReShuffle();
  std::vector<PuzzleBlockInstance*> PlaceLegalMatch();
  bool TryPlace(const std::vector<PuzzleBlockInstance*>& place, NodeValue preferred);
  /// Lifts the pieces of these cells again.
  void ResetState(const std::vector<PuzzleBlockInstance*>& place);
  bool PlaceNode(bool withOutLegal);
  bool PlaceUntried(PuzzleBlockInstance& block, std::vector<NodeValue>& tried, bool withOutLegal);
  std::optional<NodeValue> GetRandIndex(const std::vector<NodeValue>& tried) const;
  NodeValue GetMaxNodeValue() const;
  bool IsShuffled(const PuzzleBlockInstance& block) const;
  void Lift(PuzzleBlockInstance& block);

  PuzzleBoard* _board;
  std::vector<PuzzleBlockInstance*> _blocks;
  std::vector<PuzzleNodeInstance*> _nodes;  // as they stood
  Queues _queues;
};
