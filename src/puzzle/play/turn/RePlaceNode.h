#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;

/// Lays the pieces of a stuck region out anew, with a move and, if it can, without a ready match.
class RePlaceNode {
 public:
  /// The lifted pieces by colour, each list first in, first out.
  using Queues = Table<NodeValue, NodeList>;

  static constexpr int MAX_PLACE_TIME = 10;
  static constexpr int DFS_MAX_TIME = 50;

  /// False, with every piece where it was, when no move can be laid out.
  static bool GetLegalReplace(PuzzleBoard& board);
  /// Whether one can be laid out; every piece stays where it is.
  static bool HasLegalReplace(PuzzleBoard& board);
  /// Only brings two pieces of one colour side by side.
  static bool TryToPlaceTwoNode(BlockList blocks, NodeList nodes, Queues& queues);

 private:
  explicit RePlaceNode(PuzzleBoard& board);
  void FindAllNodeForReShuffle();
  void PutBack();
  BlockList PlaceLegalMatch();
  bool TryPlace(const BlockList& place, NodeValue preferred);
  /// Lifts the pieces of these cells again.
  void ResetState(const BlockList& place);
  bool PlaceNode(bool withOutLegal);
  bool PlaceUntried(PuzzleBlockInstance& block, std::vector<NodeValue>& tried, bool withOutLegal);
  std::optional<NodeValue> GetRandIndex(const std::vector<NodeValue>& tried) const;
  NodeValue GetMaxNodeValue() const;
  bool IsShuffled(const PuzzleBlockInstance& block) const;
  void Lift(PuzzleBlockInstance& block);

  PuzzleBoard* _board;
  BlockList _blocks;
  NodeList _nodes;  // as they stood
  Queues _queues;
};
