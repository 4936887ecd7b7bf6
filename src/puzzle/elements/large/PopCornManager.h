#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/PuzzleBlockGroup.h"

class GamePuzzleNode;
class GamePuzzleNodePCornBar;
class PuzzleBoard;
class PuzzleNodePCornBar;

/// The popcorn of a board. Chooses the cells in which popcorn bars and single pieces land, and throws them there.
class PopCornManager : public Tracked {
 public:
  /// A score for each cell of the region that is being played. Popcorn only lands in cells with a score above 0, and
  /// prefers high scores.
  using ScorePanel = Table<PuzzleBlockInstance*, int>;
  /// Possible places for popcorn bars. The key is the score of the place.
  using Groups = Table<int, std::vector<PuzzleBlockGroup>>;

  /// Only stores the board. GeneratePopCorn() creates the popcorn boxes.
  void Init(PuzzleBoard& board);
  /// Creates the popcorn boxes from their parts. Removes bar parts that don't belong to a bar.
  static void GeneratePopCorn(const BlockList& blocks);
  /// A saved game stores a box's hit points in each of its parts. This sets them to 0 in all parts but the first, so
  /// that they count only once.
  static void ClearDuplicateHitPoints(const BlockList& blocks);
  /// Creates the popcorn bars of a saved game. The save doesn't contain which parts belong together, so this function
  /// joins neighbours with the same hit points.
  static void JoinSavedBars(const BlockList& blocks);

  // These two functions choose random places with the level's seeded generator. If there isn't enough room for all
  // pieces, they return an empty list.
  std::vector<PuzzleBlockGroup> FindPositionForPCornBar() const;
  BlockList FindPositionForPCornPiece(int total) const;
  bool HasRoomForBars() const;
  bool HasRoomForPieces(int total) const;
  /// Rates the cells of the region that is being played as landing places.
  ScorePanel GeneratePCornScorePanel() const;
  // These two functions check whether popcorn can land in the given cells. If it can, they add the cells to the list of
  // places with the same score.
  static void TryToAddBlockInstance(PuzzleBlockInstance& block, Table<int, BlockList>& allPossibleBlock,
                                    const ScorePanel& scorePanel);
  static void TryToAddBlockGroup(PuzzleBlockInstance& block1, PuzzleBlockInstance* block2, Groups& allPossibleGroup,
                                 const ScorePanel& scorePanel, PuzzleDir dir);
  /// Returns two places that have no cell in common, or an empty list.
  static std::vector<PuzzleBlockGroup> TryToFindBlockGroupPair(const std::vector<PuzzleBlockGroup>& shuffledList);
  static bool CheckBlockGroupNotCollide(const PuzzleBlockGroup& g1, const PuzzleBlockGroup& g2);

  void GenerateCornBar(const NodeList& mSubNodes, const std::vector<PuzzleBlockGroup>& blockGroups);
  void GenerateCornPieces(PuzzleNodePCornBar& cornBar, const BlockList& blockInstances);

 private:
  /// Returns all places where a bar could land, first the horizontal ones, then the vertical ones.
  Groups FindLandingPlaces() const;
  /// Lets a view fly to `place`, and then calls `arrive`. The pieces in the cells of `place` are locked until it
  /// arrives.
  void Throw(GamePuzzleNode& view, Vector3 from, const PuzzleBlockGroup& place, Callback<void()> arrive);
  static void LandBar(Ref<GamePuzzleNodePCornBar> view, const BlockList& cells);

  Link<PuzzleBoard> owner;
};
