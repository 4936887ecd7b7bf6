#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleHPNode.h"

/// The view of the snowman: a pizza on its plate, of which each hit sends a slice to the target.
class GamePuzzleNodeSnowMan : public GamePuzzleHPNode {
 public:
  void Reset() override;
  /// When the slices have had time to arrive.
  void Unload() override;
  void OnHPDown() override;
  void PlayPizzaPlateAnimation();
  /// As many as it has hit points.
  void ResetPizzas();

  std::vector<Ref<Image>> Pizzas;  // in the order of leaving, each with its FlyToTarget
  Ref<ClipPlayer> PlateAni;
  float PizzaFlyInterval = 0.15f;
  Vector3 collectFinalScale{1.3f, 1.3f, 1};
  float scaleTime = 0.15f;
  Callback<void()> FlyToTargetCallback;  // for the next hit: its slice has arrived

 protected:
  void OnWake() override;

 private:
  void SendSlice(int index);
  void PutOnPlate(int index);

  Ref<SceneObject> _plate;  // what the slices lie on
  std::vector<Vector3> _pizzaInitPos;
  double _lastPizzaFlyTime = -1;
  ViewTimers _timers;
};
