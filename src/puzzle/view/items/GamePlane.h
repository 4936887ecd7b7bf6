#pragma once

class PuzzleBlockInstance;

/// A plane in flight.
class GamePlane : public Component {
 public:
  static constexpr const char* PLANE_NAME = "Plane";

  static Ref<GamePlane> CreatePlane(Vector3 position);
  void Setup(int index, int directionCount);
  void MarkTargetHint(PuzzleBlockInstance& target);
  void StartFly(PuzzleBlockInstance& target, Callback<void()> callback);
  /// It is gone afterwards.
  void PlayPopEffect();

 private:
  float _startAngle = 0;
};
