#pragma once
#include "puzzle/play/levels/LevelData.h"

/// A region of a board, in cells. It has an identity, so that a replacement gets the very one that the board takes.
struct SubLevelData : Tracked {
  engine::Rect Rect;
  std::vector<LevelData::LevelTarget> Targets;
};
template <>
inline constexpr bool engine::describe::Copyable<SubLevelData> = true;

/// One board of a level.
class GameLevelData : public Tracked {
 public:
  /// The drop sets that are dealt out among the surprise boxes of a preset group.
  struct SurpriseBoxConfig {
    int ConfigId = 0;
    std::vector<int> DropSetIds;
  };

  /// Nine by nine cells in a ring of holes, as one region with six colours.
  GameLevelData();

  /// None outside the list; a column too far right is one of the next row.
  LevelData::BlockData* GetBlock(int x, int y);
  int CoordToIndex(int x, int y) const;
  void ResizeBlocks();
  void ResetSubLevel();
  void SetEdgeBlocks(bool isValid);

  /// It has a record for each cell, and a region.
  bool CanBeBuilt() const;
  /// Mends what would lead play astray, with a log line each: colours that do not exist, regions beyond the edge,
  /// teleports without another end, a target named twice.
  void LeaveOutMisfits(const std::string& levelName);

  std::vector<SubLevelData> SubLevelDatas;         // in the order of play
  std::vector<LevelData::BlockData> PuzzleBlocks;  // row by row from the bottom
  int Width = 11;
  int Height = 11;
  LevelData::InitSet InitSet;
  LevelData::DropSet DropSet;
  LevelData::DropControl DropControl;
  LevelData::ItemControl ItemControl;
  LevelData::PlaneControl PlaneControl;
  LevelData::DropLimits DropLimit;
  Vector2 Offset;                               // in cells, among the other boards
  std::vector<Vector2> RandomPopsicleSizeList;  // width, height
  std::vector<Vector2> RandomCherryCount;       // preset group, how many
  std::vector<Vector2> RandomMusicCount;        // node group, how many
  std::vector<SurpriseBoxConfig> RandomSurpriseBoxCount;
};
template <>
inline constexpr bool engine::describe::Copyable<GameLevelData> = true;
