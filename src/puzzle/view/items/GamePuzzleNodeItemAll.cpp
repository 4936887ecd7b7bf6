#include "puzzle/view/items/GamePuzzleNodeItemAll.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/PuzzleTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/PuzzleViews.h"

using RayState = PuzzleItemNodeAll::RayState;

namespace {

const ItemAllEffectPropery& Timings() { return EliminateConfiguration::Instance()->ItemAllEffectProperty; }

}  // namespace

void GamePuzzleNodeItemAll::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
}

// TODO: fades its particles with the board.
void GamePuzzleNodeItemAll::UpdateAlpha() {}

// TODO: the spin's effect and sound.
void GamePuzzleNodeItemAll::StartWaitAnim() { _startPopTime = PuzzleTimer::time(); }

bool GamePuzzleNodeItemAll::IsPlayWaitAnim() const {
  return PuzzleTimer::time() <= _startPopTime + Timings().WaitDelay;
}

PuzzleItemNodeAll::RayTracing GamePuzzleNodeItemAll::AddRayTarget(PuzzleNodeInstance& target, int index) const {
  FastVector2Int way = target.Coord() - NodeInstance->Coord();  // in cells, so that every screen waits as long
  float start = PuzzleTimer::time() + Timings().RayDelay * index;
  float flight = std::sqrt(static_cast<float>(way.x * way.x + way.y * way.y)) / Timings().RaySpeed;
  return {&target, nullptr, start, start + Timings().WaitRay + flight};
}

// TODO: the bolt is seen from WaitRay after the start.
bool GamePuzzleNodeItemAll::UpdateRay(PuzzleItemNodeAll::RayTracing& ray) {
  float now = PuzzleTimer::time();
  float flight = ray.FullyProgressTime - ray.StartTime - Timings().WaitRay;
  if (ray.State == RayState::WAIT_TO_START && now >= ray.StartTime) {
    ray.State = RayState::RAYING;
  } else if (ray.State == RayState::RAYING && now >= ray.FullyProgressTime) {
    Strike(ray);
    ray.State = RayState::FADING_TO_TARGET;
  } else if (ray.State == RayState::FADING_TO_TARGET && now >= ray.FullyProgressTime + flight) {
    ray.State = RayState::FINISH;
  }
  return ray.State == RayState::FINISH;
}

// TODO: the marks on struck and on changed pieces.
void GamePuzzleNodeItemAll::Strike(PuzzleItemNodeAll::RayTracing& ray) {
  auto owner = NodeInstance.As<PuzzleItemNodeAll>();
  PuzzleBlockInstance* block = ray.Target->StayingBlock;
  if (owner->NeedChange() && block && block->CanAllStatusChangeKey() && ray.Target->CanAllStatusChangeKey())
    ray.Target = owner->ReplaceTargetWithChangeToItem(*ray.Target);
}

// TODO: the burst, before the callback.
void GamePuzzleNodeItemAll::OnStartRealPop(const std::vector<PuzzleItemNodeAll::RayTracing>&,
                                           Callback<void()> animCompleteCB) {
  PuzzleViews::After(Timings().RayDoneDelay, animCompleteCB);
}
