#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/view/layers/GameStateFlyingDrop.h"

class PaintDropManager;

/// A drop of paint. The turn waits for it from its start to its end.
class GameStatePaintDrop : public GameStateSprayDrop {
 public:
  static constexpr const char* POP_NAME = "FX_TargetBucket_";

  void Init(const PuzzleNodeInstance& node, Ref<Transform> launcher, NodeValue color);
  void Reset(int life) override;
  void OnDead() override;
  void PlayFinalPopEffect();

  Ref<SceneObject> EffectPart;  // shown until it has landed

 protected:
  /// It waits there until the piece rests.
  void UpdateWhenFlyDone() override;

 private:
  NodeValue _color = NodeValue::None;
  Ref<PaintDropManager> _registry;
};
