#pragma once
#include "puzzle/play/levels/LevelData.h"

/// A region of a board; Rect is in cells. Derives from Tracked, so scripts that override a function receive the board's
/// own region and not a copy.
struct SubLevelData : Tracked {
  engine::Rect Rect;
  std::vector<LevelData::LevelTarget> Targets;
};
template <>
inline constexpr bool engine::describe::Copyable<SubLevelData> = true;

/// One board of a level.
class GameLevelData : public Tracked {
 public:
  /// Drop sets (lists of pieces) that are distributed at random among surprise boxes. Only boxes in cells whose
  /// PreSetGroupID is `ConfigId` get one.
  struct SurpriseBoxConfig {
    int ConfigId = 0;
    std::vector<int> DropSetIds;
  };

  /// Creates 9 x 9 cells with a border of invalid cells, one region, and all six colours.
  GameLevelData();

  /// Returns null if the index of the cell is out of range. x is not checked: x == Width returns the first cell of the
  /// next row.
  LevelData::BlockData* GetBlock(int x, int y);
  int CoordToIndex(int x, int y) const;
  /// Adapts the list of cells to the board's size, and makes the cells at the edges invalid.
  void ResizeBlocks();
  /// Makes the whole board a single region.
  void ResetSubLevel();
  /// Makes all cells at the edges of the board valid or invalid.
  void SetEdgeBlocks(bool isValid);

  /// True if there is data for each cell, and at least one region.
  bool CanBeBuilt() const;
  /// Removes invalid data and logs each removal: unknown colours, parts of regions outside the board, duplicate
  /// teleport entries, teleport exits without an entry, and duplicate targets.
  void Sanitize(const std::string& levelName);

  std::vector<SubLevelData> SubLevelDatas;         // in the order in which they are played
  std::vector<LevelData::BlockData> PuzzleBlocks;  // row by row, starting at the bottom
  int Width = 11;
  int Height = 11;
  LevelData::InitSet InitSet;
  LevelData::DropSet DropSet;
  LevelData::DropControl DropControl;
  LevelData::ItemControl ItemControl;
  LevelData::PlaneControl PlaneControl;
  LevelData::DropLimits DropLimit;
  Vector2 Offset;                               // position relative to the other boards, in cells
  std::vector<Vector2> RandomPopsicleSizeList;  // x: width, y: height, in cells
  std::vector<Vector2> RandomCherryCount;       // x: PreSetGroupID of the cells, y: number of cherries
  std::vector<Vector2> RandomMusicCount;        // x: NodeGroupID of the cells, y: number of music boxes
  std::vector<SurpriseBoxConfig> RandomSurpriseBoxCount;
};
template <>
inline constexpr bool engine::describe::Copyable<GameLevelData> = true;
