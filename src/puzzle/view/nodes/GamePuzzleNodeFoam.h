#pragma once
#include "puzzle/view/Looks.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of foam. Tiles join it to the foam next door.
class GamePuzzleNodeFoam : public GamePuzzleNode {
 public:
  WwiseAudioManager::EventType GetClickEvent() const override;
  void Kill() override;
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// It counts where it is.
  void PlayNodeDropOutAnimation(Vector3 target) override;
  void InitWithoutAnim();
  /// It has grown in that direction.
  void PlayInitAnim(PuzzleDir dir);
  void RefreshFoamPan();

 private:
  AUTHORED float _effectDuration = 0.27f;
  AUTHORED float _showFoamTime = 0.22f;
  Ref<PuzzleBlockInstance> _ownerBlock;  // still known when its piece has left
};

class GamePuzzleNodeHardFoam : public GamePuzzleNodeFoam {
 public:
  void Reset() override;
  /// Foam comes out of it.
  void PlaySpreadAnim();

 private:
  AUTHORED Ref<SkeletonImage> _skeletonAni;
};

/// The flow of foam into a cell.
class GamePuzzleNodeFoamFX : public Component {
 public:
  void PlayEffect(PuzzleDir dir);

  Ref<SkeletonImage> skeletonAni;
};
