#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// A tile of a cover. Neighbouring tiles form one surface.
class IGamePan {
 public:
  virtual ~IGamePan() = default;
  /// Shows the sprite with this index.
  virtual void ReSet(int index) = 0;
  /// Places the tile on this cell. Has nothing to do with the targets of the level.
  virtual void AddToTarget(PuzzleBlockInstance& block, int groupId) = 0;
  /// Removes the tile from its cell.
  virtual void RemoveFromTarget() = 0;
};

class GameStatePan : public GamePuzzleState, public IGamePan {
 public:
  void ReSet(int index) override;
  /// Does nothing. Derived classes call PlaceAt() with the name of a board layer.
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  void RemoveFromTarget() override;

  std::vector<Asset<Sprite>> PanSpriteList;

 protected:
  /// Places the tile on a cell, in the board layer with this name.
  void PlaceAt(const PuzzleBlockInstance& block, const std::string& layer);
};

/// A tile that fades in and out.
class IndicateEdge : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  void RemoveFromTarget() override;
};
