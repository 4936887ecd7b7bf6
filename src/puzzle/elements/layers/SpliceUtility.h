#pragma once

class PuzzleBlockInstance;

/// Tiled covers. A tile lies on the lower right corner of its anchor cell and shows which of the four cells round that
/// corner are covered.
class SpliceUtility {
 public:
  using Check = Callback<bool(PuzzleBlockInstance*)>;

  /// Redraws the four tiles that touch the cell.
  static void Refresh(PuzzleBlockInstance& block, const std::string& name, const Check& check, int groupId = -1);
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name, const Check& check, int groupId = -1);
  /// A bit each for the anchor and the cells right, below and below right of it; 16 on a shaded anchor.
  static int GetSpriteIndex(PuzzleBlockInstance& anchor, const Check& check);
  /// 2 for no cell.
  static int HasShadow(const PuzzleBlockInstance* block = nullptr);
  static void Remove(PuzzleBlockInstance& block, const std::string& name, int groupId = -1);
  static void Delete(PuzzleBlockInstance& block, const std::string& name);
  /// On the current board.
  static void Clear(const std::string& name);
};
