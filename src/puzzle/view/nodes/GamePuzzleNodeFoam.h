#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of foam. Tiles connect it with the foam in neighbouring cells.
class GamePuzzleNodeFoam : public GamePuzzleNode {
 public:
  WwiseAudioManager::EventType GetClickEvent() const override;
  void Kill() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// Counts the foam for its target at once, without a flight.
  void PlayNodeDropOutAnimation(Vector3 target) override;
  void InitWithoutAnim();
  /// Shows foam growing into this cell. `dir`: the direction in which it grows.
  void PlayInitAnim(PuzzleDir dir);
  void RefreshFoamPan();

 private:
  AUTHORED float _effectDuration = 0.27f;
  AUTHORED float _showFoamTime = 0.22f;
  /// The cell of the foam. Stored, because it is still needed after the piece has left the cell.
  Ref<PuzzleBlockInstance> _ownerBlock;
};

class GamePuzzleNodeHardFoam : public GamePuzzleNodeFoam {
 public:
  void Reset() override;
  /// Shows how new foam comes out of this piece.
  void PlaySpreadAnim();

 private:
  AUTHORED Ref<SkeletonImage> _skeletonAni;
};

/// The effect of foam that flows into a cell.
class GamePuzzleNodeFoamFX : public Component {
 public:
  void PlayEffect(PuzzleDir dir);

  Ref<SkeletonImage> skeletonAni;
};
