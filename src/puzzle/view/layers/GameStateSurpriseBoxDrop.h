#pragma once
#include "puzzle/view/layers/GameStateFlyingDrop.h"

namespace LevelData {
struct DropProp;
}

/// What a surprise box sprays. Its look tells what it will make.
class GameStateSurpriseBoxDrop : public GameStateSprayDrop {
 public:
  void Init(const PuzzleNodeInstance& node, Ref<Transform> launcher, const LevelData::DropProp& dropProp, float delay);
  void PlayFinalPopEffect();

  Ref<SceneObject> WholeGroup;  // hidden until it leaves the box
  Ref<SceneObject> NormalEffect;
  Ref<SceneObject> ItemEffect;
  std::vector<Ref<SceneObject>> JupiterEffect;  // for a ball, by colour
  Vector2 JupiterTargetOffset{0, 40};           // that one comes down from above

 protected:
  void StartCurve(Callback<void()> done) override;
  void UpdateWhenFlyDone() override;

 private:
  bool bItem = false;
};
