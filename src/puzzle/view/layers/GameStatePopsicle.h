#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class ClipPlayer;
}

/// The view of a popsicle. The unrotated picture stands upright and is two cells high.
class GameStatePopsicle : public GamePuzzleState {
 public:
  static constexpr const char* POPSICLE_ROTATE_ANI_NAME = "binggun_zhuan";
  static constexpr const char* POPSICLE_IDLE_ANI_NAME = "binggun_idle";

  /// Places the popsicle over the cells, and turns and scales it to fit their longer side.
  void AdjustTransform(const BlockList& blocks);
  /// If `life` is 0, the popsicle turns upright, grows and flies to the icon of its target. Does nothing if `life` is
  /// higher.
  void Pop(int life, Callback<void()> popFinish) override;

  Ref<ClipPlayer> PopsicleAni;
  Vector3 finalScale{0.5f, 0.5f, 1};
  Vector3 PositionOffset;
  float ScaleOffset = 0.95f;

 private:
  void PlayPopAnimation(Vector3 target, Callback<void()> popFinish);
  void Swell();
  void FlyTo(Vector3 target);

  bool _shouldRotate = false;
  ViewTimers _timers;
};
