#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/view/layers/GameStateFlyingDrop.h"

class PaintDropManager;

/// A drop of paint that colours a piece. The turn doesn't end before the drop is gone.
class GameStatePaintDrop : public GameStateSprayDrop {
 public:
  static constexpr const char* POP_NAME = "FX_TargetBucket_";

  void Init(const PuzzleNodeInstance& node, Ref<Transform> launcher, NodeValue color);
  void Reset(int life) override;
  void OnDead() override;
  void PlayFinalPopEffect();

  Ref<SceneObject> EffectPart;  // visible until the drop lands

 protected:
  /// Colours the piece. Waits until the piece is idle.
  void UpdateWhenFlyDone() override;

 private:
  NodeValue _color = NodeValue::None;
  Ref<PaintDropManager> _registry;
};
