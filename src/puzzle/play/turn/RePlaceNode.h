#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;

/// Reshuffles the pieces of a region that has no possible move. Afterwards the region has a possible move and, if the
/// search finds such an arrangement, no match that pops by itself.
class RePlaceNode {
 public:
  /// Pieces that were taken off the board, by colour. The first piece of a list is placed first.
  using Queues = Table<NodeValue, NodeList>;

  static constexpr int MAX_PLACE_TIME = 10;
  static constexpr int DFS_MAX_TIME = 50;

  /// Reshuffles the board. Returns false and leaves all pieces where they were if no arrangement with a possible move
  /// was found.
  static bool GetLegalReplace(PuzzleBoard& board);
  /// True if a reshuffle can create a possible move. Leaves all pieces where they are.
  static bool CanReshuffleCreateMove(PuzzleBoard& board);
  /// Puts two pieces of one colour next to each other, and the others into the remaining cells. Returns false if that
  /// isn't possible.
  static bool TryToPlaceTwoNode(BlockList blocks, NodeList nodes, Queues& queues);

 private:
  explicit RePlaceNode(PuzzleBoard& board);
  /// Finds all pieces that can be shuffled, and takes them off the board.
  void FindAllNodeForReShuffle();
  void RestoreOriginalPlaces();
  BlockList PlaceLegalMatch();
  bool TryPlaceMatch(const BlockList& place, NodeValue preferred);
  /// Takes the shuffled pieces off these cells again.
  void ResetState(const BlockList& place);
  /// Puts the pieces back on the board. `withOutLegal`: accepts arrangements with a match, too.
  bool PlaceNode(bool withOutLegal);
  bool PlaceUntriedColour(PuzzleBlockInstance& block, std::vector<NodeValue>& tried, bool withOutLegal);
  std::optional<NodeValue> GetRandIndex(const std::vector<NodeValue>& tried) const;
  /// Returns the most frequent colour of the pieces that are off the board.
  NodeValue GetMaxNodeValue() const;
  bool IsShuffled(const PuzzleBlockInstance& block) const;
  void MoveToQueue(PuzzleBlockInstance& block);

  PuzzleBoard* _board;
  BlockList _blocks;
  NodeList _nodes;  // the pieces of _blocks before the reshuffle
  Queues _queues;
};
