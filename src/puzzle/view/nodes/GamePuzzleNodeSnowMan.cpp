#include "puzzle/view/nodes/GamePuzzleNodeSnowMan.h"

#include "engine/motion/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "framework/timers/PuzzleTimer.h"
#include "puzzle/elements/layers/PuzzleShadowHelper.h"
#include "puzzle/elements/settings/SwitchConfiguration.h"
#include "puzzle/view/Looks.h"
#include "puzzle/view/PuzzleViews.h"
#include "puzzle/view/effects/FlyToTarget.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"

namespace {
constexpr float PlateDelay = 0.4f;
constexpr float UnloadDelay = 3;
}  // namespace

void GamePuzzleNodeSnowMan::OnWake() {
  GamePuzzleHPNode::OnWake();
  for (Ref<Image> slice : Pizzas) _pizzaInitPos.push_back(slice->GetTransform()->LocalPosition());
  if (!Pizzas.empty()) _plate = Pizzas.front()->Object()->Parent();
}

void GamePuzzleNodeSnowMan::Reset() {
  _timers.StopAll();
  _lastPizzaFlyTime = -1;
  GamePuzzleHPNode::Reset();
  ResetPizzas();
  if (PlateAni) PlateAni->Play("PlateRest");
}

void GamePuzzleNodeSnowMan::ResetPizzas() {
  for (int i = 0; i < std::ssize(Pizzas); ++i) {
    PutSliceOnPlate(i);
    Pizzas[i]->SetEnabled(i >= std::ssize(Pizzas) - HitPoint());
  }
}

void GamePuzzleNodeSnowMan::PutSliceOnPlate(int index) {
  Image& slice = *Pizzas.at(index);
  slice.Object()->SetParent(_plate, Keep::Local);
  PuzzleShadowHelper::ResetPuzzleLayer(slice.Object());
  slice.GetTransform()->SetLocalPosition(_pizzaInitPos.at(index));
  slice.GetTransform()->SetLocalScale({1, 1, 1});
}

void GamePuzzleNodeSnowMan::OnHPDown() {
  _lastPizzaFlyTime = std::max(PuzzleTimer::time(), _lastPizzaFlyTime + PizzaFlyInterval);
  float delay = _lastPizzaFlyTime - PuzzleTimer::time();
  _timers.After(this, delay,
                [this, index = static_cast<int>(Pizzas.size()) - 1 - HitPoint()] { StartSliceFlight(index); });
  PuzzleViews::After(delay + scaleTime + SwitchConfiguration::Instance()->CollectTargetTime,
                     std::exchange(FlyToTargetCallback, nullptr));
  if (ClickAni) ClickAni->Play();
  if (HitPoint() > 0) return;
  Looks::Sound(PopEvent);
  _timers.After(this, PlateDelay, {this, &GamePuzzleNodeSnowMan::PlayPizzaPlateAnimation});
}

void GamePuzzleNodeSnowMan::StartSliceFlight(int index) {
  if (index < 0 || index >= std::ssize(Pizzas)) return;
  Ref<FlyToTarget> flight = Pizzas[index]->Object()->Get<FlyToTarget>();
  flight->SetConfig(collectFinalScale, scaleTime);
  // When the slice has arrived, put it back on the plate. If it stayed in the layer of flying objects, shadows would be
  // rendered all the time.
  flight->FlyToTargetCallback = _timers.UnlessStopped(this, [this, index] { PutSliceOnPlate(index); });
  flight->PlayPizzaFlyAnimation();
}

void GamePuzzleNodeSnowMan::PlayPizzaPlateAnimation() {
  if (!PlateAni) return;
  GamePuzzleEffect::MoveToShadowLayer(Object());
  Object()->SetIndex(0);
  PlateAni->Play("PlateAway");
}

void GamePuzzleNodeSnowMan::Unload() {
  _timers.After(this, UnloadDelay, [this] {
    ResetPizzas();
    GamePuzzleHPNode::Unload();
  });
}
