#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

/// The view of the snowman, which is drawn as a pizza on a plate. Each hit sends one slice to the icon of the target.
class GamePuzzleNodeSnowMan : public GamePuzzleHPNode {
 public:
  void Reset() override;
  /// Returns the view to its pool after a delay, so that the flying slices can arrive first.
  void Unload() override;
  void OnHPDown() override;
  /// Lets the empty plate leave the board after the last hit.
  void PlayPizzaPlateAnimation();
  /// Puts all slices back on the plate, and shows as many as there are hit points.
  void ResetPizzas();

  std::vector<Ref<Image>> Pizzas;  // slices, in the order in which they fly away; each has the component FlyToTarget
  Ref<ClipPlayer> PlateAni;
  float PizzaFlyInterval = 0.15f;
  Vector3 collectFinalScale{1.3f, 1.3f, 1};
  float scaleTime = 0.15f;
  /// Set this before a hit. It is called once, when the slice of that hit has arrived.
  Callback<void()> FlyToTargetCallback;

 protected:
  void OnWake() override;

 private:
  void StartSliceFlight(int index);
  void PutSliceOnPlate(int index);

  Ref<SceneObject> _plate;  // parent of the slices
  std::vector<Vector3> _pizzaInitPos;
  double _lastPizzaFlyTime = -1;
  ViewTimers _timers;
};
