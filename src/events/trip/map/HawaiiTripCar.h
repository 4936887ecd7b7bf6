#pragma once
#include "engine/motion/tweens/Tween.h"
#include "events/trip/map/HawaiiTripDrawable.h"

class HawaiiTripPopCloud;

/// The old car, driven by Wanda. Its passengers say something when it sets off, and when the player taps the car.
class HawaiiTripCar : public HawaiiTripClickDrawable {
 public:
  /// Does nothing.
  void Init() {}
  void OnClick() override;
  void SkipAnimation() override { _drive.Stop(true); }
  void SaySomething();
  /// Calls `onComplete` immediately, not when the speech bubble closes.
  void SayWhenMoving(int stageIndex, Callback<void()> onComplete);
  /// Drives to the target, then calls `onComplete`. If `speedUp` is true, `onComplete` is called at once, and the car
  /// jumps to the target. If `together` is true as well, it drives there instead of jumping.
  void MoveToTarget(Ref<SceneObject> target, bool speedUp, bool together, Callback<void()> onComplete);
  std::string GetRandomWordAtStage(int stageIndex);
  std::string GetWordAtMovingToStage(int stageIndex) const;
  /// Text ids of what the car's passengers can say after a tap, by stage.
  PROPERTY const Table<int, std::vector<std::string>>& SayingKeys();

  float MoveTime = 1;  // seconds for each drive, whatever the distance
  Ref<HawaiiTripPopCloud> SayingCloud;

 protected:
  void OnDisabled() override;

 private:
  void SwitchMotorSound(bool isOn);
  void Drive(Vector3 to, Callback<void()> onArrival);

  Table<int, std::vector<std::string>> sayingKeys;
  Tween _drive;
  bool _motorRuns = false;
};
