#pragma once
#include "engine/motion/Curve.h"

namespace engine {
class Image;
class SkeletonImage;
}  // namespace engine
class PuzzleBlockInstance;

/// The view of a plane. CreatePlane() creates a plane that flies to a target. The view of a plane piece also contains
/// GamePlanes, which only wait in their cell and prepare for take-off.
class GamePlane : public Component {
 public:
  static constexpr const char* PLANE_NAME = "Plane";

  static Ref<GamePlane> CreatePlane(Vector3 position);
  /// Sets the direction in which the plane starts. `index`: number of the plane among all planes of the same pop, which
  /// start in `directionCount` different directions.
  void Setup(int index, int directionCount);
  void MarkTargetHint(PuzzleBlockInstance& target);
  void StartFly(PuzzleBlockInstance& target, Callback<void()> callback);
  /// Plays the effect of the hit, and despawns the plane.
  void PlayPopEffect();
  /// Plays an animation of the skeleton in place of the still picture. An empty name shows the still picture again.
  void Show(std::string_view animation, bool loop = false);

  Ref<SkeletonImage> SkeletonAni;

 private:
  AUTHORED Ref<Image> _planeImage;
  AUTHORED Ref<Image> _shadowImage;
  float _startAngle = 0;
  Ref<SceneObject> _trailEffect;
};

/// Flight path of a plane: it starts straight ahead, then curves to its target. Angles are in degrees, except for
/// parameters called `radians`.
class GameCrossItemAnimationHelp {
 public:
  static constexpr const char* PLANE_TARGET_HINT = "FX_Plane_Glow";

  /// Flies the plane to its target. Calls back after the flight and a short pause at the target, measured by the
  /// level's clock (PuzzleTimer).
  static void DoPlaneFly(Ref<SceneObject> plane, Ref<Transform> target, float angle, Callback<void()> callback);
  /// Returns the control points of the plane's Bézier path, without the last one (the target).
  static std::vector<Vector3> CalcualteResultPoint(Ref<SceneObject> plane, Ref<Transform> target, float angle);
  /// Returns when the plane passes the point `index` of `count`, as a share of the flight's duration (0 to 1).
  static float GetFlyProgress(const Curve& curve, int index, int count);
  /// Returns the point at the distance `radius` from `point`, in the direction `radians`.
  static Vector3 GetNormalPoint(Vector3 point, float radians, float radius);
  /// Returns the turn that ends in the same direction but goes the other way round. Example: 90 becomes -270.
  static float ChangeToBigAngle(float angle);
  static void PlayPlaneTargetHint(PuzzleBlockInstance& target);
};
