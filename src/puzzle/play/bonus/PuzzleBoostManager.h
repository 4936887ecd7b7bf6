#pragma once

/// Places the boosts that were chosen before a level.
class PuzzleBoostManager : public Tracked {
 public:
  enum class BoostType { ReplaceWithItem, DoublePlane };
  enum class BoostItemType { Cross, H, V, HORV, Area, All };

  // TODO: places the chosen boosts first.
  void PrepareBoost(Callback<void()> endAction) { endAction(); }
  // TODO: whether that boost was chosen.
  PROPERTY bool IsDoublePlane() const { return false; }
};
