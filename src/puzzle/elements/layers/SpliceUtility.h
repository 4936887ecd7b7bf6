#pragma once

class PuzzleBlockInstance;

/// Draws covers, such as jelly or grass, with tiles that join neighbouring cells. Each tile lies on the lower right
/// corner of its anchor cell. Its picture shows which of the four cells around this corner are covered.
class SpliceUtility {
 public:
  using Check = Callback<bool(PuzzleBlockInstance*)>;

  /// Updates the four tiles that touch the cell.
  /// `groupId` only selects the tiles. To join only the cells of a group, `check` must reject all other cells.
  static void Refresh(PuzzleBlockInstance& block, const std::string& name, const Check& check, int groupId = -1);
  /// Updates the tile of one anchor cell.
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name, const Check& check, int groupId = -1);
  /// Returns the index of a tile's picture. It has one bit for each covered cell: 1 for the anchor, 2 for the cell to
  /// the right, 4 for the cell below and 8 for the cell below right. 16 is added if the anchor is a shaded cell.
  static int GetSpriteIndex(PuzzleBlockInstance& anchor, const Check& check);
  /// Shaded cells alternate like on a chessboard. Returns 1 for a shaded cell, 0 for other cells, and 2 for null.
  static int HasShadow(const PuzzleBlockInstance* block = nullptr);
  /// `groupId` -1 stands for the tile without a group, not for all groups.
  static void Remove(PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  /// Removes the four tiles that touch the cell. Remove() only removes the cell's own tile.
  static void Delete(PuzzleBlockInstance& block, const std::string& name);
  /// Removes all tiles with this name from the current board.
  static void Clear(const std::string& name);
};
