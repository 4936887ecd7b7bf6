#pragma once
#include "puzzle/elements/GameTargetType.h"
#include "puzzle/view/layers/GameStateFlyingDrop.h"

class PuzzleBoard;

/// A drop of water. It stays where it lands, and flies to its target's icon when it is hit.
class GameStateWaterDropBase : public GameStateFlyingDrop {
 public:
  static constexpr const char* POP_NAME = "FX_Bubble01_pp";

  GameStateWaterDropBase();

  void Reset(int life) override;
  /// One that has not landed yet, or does not count, ends where it is.
  void Pop(int life, Callback<void()> popFinish) override;
  void BeginDrop() override;
  void DoFadeIn(float duration) override;
  bool IsFlying() const { return !_bStay; }
  void SetShowImage(int life);
  void PlayFinalPopEffect();

  std::vector<Asset<Sprite>> ShowImage;  // the first for one life

 protected:
  void Start(const PuzzleBoard& board, Ref<Transform> launcher);
  void StartCurve(Callback<void()> done) override;
  bool OnCurveDone() override;
  void UpdateWhenFlyDone() override;
  virtual GameTargetType Target() const = 0;

 private:
  Ref<SceneObject> _layer;
  bool _bStay = false;
};

/// On a piece.
class GameStateWaterDrop : public GameStateWaterDropBase {
 public:
  void Init(PuzzleNodeInstance& node, Ref<Transform> launcher);

 protected:
  Vector2 Goal() const override;
  void UpdateWhenFlyDone() override;
  GameTargetType Target() const override;

 private:
  void SitOnPiece();

  Ref<PuzzleNodeInstance> _piece;
};

/// On a cell.
class GameStateWaterDrop2 : public GameStateWaterDropBase {
 public:
  void Init(const PuzzleBlockInstance& block, Ref<Transform> launcher);

 protected:
  Vector2 Goal() const override;
  GameTargetType Target() const override;

 private:
  Vector2 _centre;
};
