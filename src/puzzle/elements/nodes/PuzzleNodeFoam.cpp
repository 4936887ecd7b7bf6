#include "puzzle/elements/nodes/PuzzleNodeFoam.h"

#include "puzzle/view/nodes/GamePuzzleNodeFoam.h"

PuzzleNodeFoam::PuzzleNodeFoam(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeInstance(key, block) {}

void PuzzleNodeFoam::InitWithoutAnim() {
  if (auto view = SceneNode.As<GamePuzzleNodeFoam>()) view->InitWithoutAnim();
}

void PuzzleNodeFoam::PlayInitAnim(PuzzleDir dir) {
  if (auto view = SceneNode.As<GamePuzzleNodeFoam>()) view->PlayInitAnim(dir);
}
