#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class ClipPlayer;
}

/// The view of a popsicle. Its picture stands upright and is two cells long.
class GameStatePopsicle : public GamePuzzleState {
 public:
  static constexpr const char* POPSICLE_ROTATE_ANI_NAME = "binggun_zhuan";
  static constexpr const char* POPSICLE_IDLE_ANI_NAME = "binggun_idle";

  /// Lays it over the cells, along their longer side.
  void AdjustTransform(const BlockList& blocks);
  /// Without life it stands up, swells and flies to its target's icon.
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
