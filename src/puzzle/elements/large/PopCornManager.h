#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/PuzzleBlockGroup.h"

class GamePuzzleNode;
class GamePuzzleNodePCornBar;
class PuzzleBoard;
class PuzzleNodePCornBar;

/// The popcorn of a board: where its bars and pieces land, and their way there.
class PopCornManager : public Tracked {
 public:
  /// How much each cell of the current region is wanted as a place; those above 0 will do.
  using ScorePanel = Table<PuzzleBlockInstance*, int>;
  /// Places for bars by their score.
  using Groups = Table<int, std::vector<PuzzleBlockGroup>>;

  void Init(PuzzleBoard& board);
  /// Joins the parts of the boxes, and removes those of bars that have none.
  static void GeneratePopCorn(const BlockList& blocks);
  /// A save holds a box's hit points in every one of its parts. This leaves them in the first.
  static void CountSavedBoxesOnce(const BlockList& blocks);
  /// A save does not tell which parts share a bar: neighbours with equal hit points do, the first that are found.
  static void JoinSavedBars(const BlockList& blocks);

  // Both draw from the level's seeded generator, and find nothing when there is no room for all.
  std::vector<PuzzleBlockGroup> FindPositionForPCornBar() const;
  BlockList FindPositionForPCornPiece(int total) const;
  bool HasRoomForBars() const;
  bool HasRoomForPieces(int total) const;
  ScorePanel GeneratePCornScorePanel() const;
  // Both add a place that will do to the others of its score.
  static void TryToAddBlockInstance(PuzzleBlockInstance& block, Table<int, BlockList>& allPossibleBlock,
                                    const ScorePanel& scorePanel);
  static void TryToAddBlockGroup(PuzzleBlockInstance& block1, PuzzleBlockInstance* block2, Groups& allPossibleGroup,
                                 const ScorePanel& scorePanel, PuzzleDir dir);
  /// The first two that share no cell, or none.
  static std::vector<PuzzleBlockGroup> TryToFindBlockGroupPair(const std::vector<PuzzleBlockGroup>& shuffledList);
  static bool CheckBlockGroupNotCollide(const PuzzleBlockGroup& g1, const PuzzleBlockGroup& g2);

  void GenerateCornBar(const NodeList& mSubNodes, const std::vector<PuzzleBlockGroup>& blockGroups);
  void GenerateCornPieces(PuzzleNodePCornBar& cornBar, const BlockList& blockInstances);

 private:
  /// All that a bar could land on: the flat ones, then the upright ones.
  Groups AllGroups() const;
  /// The pieces in the cells hold still until it is there.
  void Throw(GamePuzzleNode& view, Vector3 from, const PuzzleBlockGroup& place, Callback<void()> arrive);
  static void LandBar(Ref<GamePuzzleNodePCornBar> view, const BlockList& cells);

  Link<PuzzleBoard> owner;
};
