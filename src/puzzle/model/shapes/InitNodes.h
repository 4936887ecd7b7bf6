#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

struct NodeInitProp;
struct NodeKey;
class PuzzleBoard;

/// Fills a board at the start of a level. The board has no finished match and at least one possible move, and all cells
/// with the same PresetGroupID have the same colour. The same seeds must always create the same board. So no random
/// draw may be left out, even if it has only one possible result.
class InitNodes {
 public:
  using Groups = Table<int, BlockList>;
  using ColourCounts = Table<NodeValue, int>;

  static inline int sDfsMaxTime = 2500;

  /// For each type in `itemTypes`, places a shape that the player can complete with one swap to get this special piece.
  /// Returns false if the board could not be filled according to the rules.
  static bool GenerateNodes(PuzzleBoard& board, const std::vector<NodeType>& itemTypes);
  static void PlaceSpecifiedNodes(PuzzleBoard& board);
  /// Places one shape for each type. Returns true if the player then has a move. Fills no other cells.
  static bool MakeTheBoardLegal(PuzzleBoard& board, const std::vector<NodeType>& itemTypes);
  /// Fills the empty cells at random. `withoutLegal` allows finished matches. Returns false if the search fails.
  static bool GeneraterNodes(bool withoutLegal, PuzzleBoard& board);
  static void CancelAllNodes(PuzzleBoard& board);
  static void CancelNode(PuzzleBlockInstance& block);
  static bool HasPopableItemOnBoard(PuzzleBoard& board);

  static Groups GetGroupDictionary(PuzzleBoard& board);
  /// Copies the colour of the piece in `block` to the other cells of its preset group. A preset group consists of the
  /// cells with the same PresetGroupID, which must start with the same colour. Returns false if this completes a match.
  static bool PlaceSameGroupNode(PuzzleBoard& board, const Groups& groupDic, PuzzleBlockInstance& block);
  /// Removes the pieces from all cells of the block's preset group.
  static void CancelSameGroupNode(const Groups& groupDic, PuzzleBlockInstance& block);

 private:
  static bool TryPlaceStartNode(PuzzleBlockInstance& block, const Groups& groupDic, bool withoutLegal,
                                std::vector<NodeInitProp>& tried, const ColourCounts& placedColours, int& tries);
  static std::optional<NodeKey> GetKeyWithNodeValue(PuzzleBoard& board, NodeValue nodeValue);
  static void AddValue(NodeValue nodeValue, ColourCounts& nodeTypeDic, int count);
  static void GetNodeType(PuzzleBoard& board, const BlockList& blockList, ColourCounts& nodeTypeDic);
  /// Returns true if the pieces can be placed legally. Then they are placed already.
  static bool IsPotentialPlaceLegal(PuzzleBoard& board, const Groups& groupDic, const BlockList& blockList);
  static bool PlaceLegalMatch(PuzzleBoard& board, const Groups& groupDic, const BlockList& blockList,
                              NodeValue nodeValue);
};
