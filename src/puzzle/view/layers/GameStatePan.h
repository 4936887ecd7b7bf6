#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// A tile of a cover.
class IGamePan {
 public:
  virtual ~IGamePan() = default;
  /// Shows the sprite of that number.
  virtual void ReSet(int index) = 0;
  virtual void AddToTarget(PuzzleBlockInstance& block, int groupId) = 0;
  virtual void RemoveFromTarget() = 0;
};

class GameStatePan : public GamePuzzleState, public IGamePan {
 public:
  void ReSet(int index) override;
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  void RemoveFromTarget() override;

  std::vector<Asset<Sprite>> PanSpriteList;

 protected:
  /// On the cell, in one of its board's layers.
  void PlaceAt(const PuzzleBlockInstance& block, const std::string& layer);
};

/// A tile that fades in and out.
class IndicateEdge : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  void RemoveFromTarget() override;
};
