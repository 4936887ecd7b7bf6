#pragma once
#include "puzzle/elements/GameTargetType.h"
#include "puzzle/view/layers/GameStateFlyingDrop.h"

class PuzzleBoard;

/// Base class of the water drops. A drop stays where it lands. When it is hit, it flies to the icon of its target.
class GameStateWaterDropBase : public GameStateFlyingDrop {
 public:
  static constexpr const char* POP_NAME = "FX_Bubble01_pp";

  GameStateWaterDropBase();

  void Reset(int life) override;
  /// If `life` is 0, lets the drop fly to the icon of its target. Removes it at once if it hasn't landed yet, or if no
  /// target needs it.
  void Pop(int life, Callback<void()> popFinish) override;
  void BeginDrop() override;
  void DoFadeIn(float duration) override;
  bool IsFlying() const { return !_bStay; }
  void SetShowImage(int life);
  void PlayFinalPopEffect();

  std::vector<Asset<Sprite>> ShowImage;  // indexed by life - 1

 protected:
  void LaunchFrom(const PuzzleBoard& board, Ref<Transform> launcher);
  void StartCurve(Callback<void()> done) override;
  bool TryAttachAfterCurve() override;
  void UpdateWhenFlyDone() override;
  virtual GameTargetType Target() const = 0;

 private:
  Ref<SceneObject> _layer;
  bool _bStay = false;
};

/// A water drop on a piece.
class GameStateWaterDrop : public GameStateWaterDropBase {
 public:
  void Init(PuzzleNodeInstance& node, Ref<Transform> launcher);

 protected:
  Vector2 LandingPosition() const override;
  void UpdateWhenFlyDone() override;
  GameTargetType Target() const override;

 private:
  void AttachToPiece();

  Ref<PuzzleNodeInstance> _piece;
};

/// A water drop on a cell.
class GameStateWaterDrop2 : public GameStateWaterDropBase {
 public:
  void Init(const PuzzleBlockInstance& block, Ref<Transform> launcher);

 protected:
  Vector2 LandingPosition() const override;
  GameTargetType Target() const override;

 private:
  Vector2 _centre;
};
