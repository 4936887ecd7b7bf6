#pragma once

namespace engine {
class Image;
class SkeletonImage;
}  // namespace engine
class PuzzleBlockInstance;

/// A plane. It flies by itself; those of a piece only stand in their cell and get ready.
class GamePlane : public Component {
 public:
  static constexpr const char* PLANE_NAME = "Plane";

  static Ref<GamePlane> CreatePlane(Vector3 position);
  /// The planes of one pop leave in that many directions.
  void Setup(int index, int directionCount);
  void MarkTargetHint(PuzzleBlockInstance& target);
  void StartFly(PuzzleBlockInstance& target, Callback<void()> callback);
  /// It is gone afterwards.
  void PlayPopEffect();
  /// Its skeleton takes the place of its still picture; an empty name brings that back.
  void Show(std::string_view animation, bool loop = false);

  Ref<SkeletonImage> SkeletonAni;

 private:
  AUTHORED Ref<Image> _planeImage;
  AUTHORED Ref<Image> _shadowImage;
  float _startAngle = 0;
  Ref<SceneObject> _trailEffect;
};

/// The way of a plane: it leaves straight ahead and bends round to its target. Angles are degrees unless they say so.
class GameCrossItemAnimationHelp {
 public:
  static constexpr const char* PLANE_TARGET_HINT = "FX_Plane_Glow";

  /// Calls back in puzzle time, when it has arrived and rested.
  static void DoPlaneFly(Ref<SceneObject> plane, Ref<Transform> target, float angle, Callback<void()> callback);
  /// The control points, without the target.
  static std::vector<Vector3> CalcualteResultPoint(Ref<SceneObject> plane, Ref<Transform> target, float angle);
  /// At which share of its time a plane passes the point of that index.
  static float GetFlyProgress(const Curve& curve, int index, int count);
  static Vector3 GetNormalPoint(Vector3 point, float radians, float radius);
  /// The same turn, the other way round.
  static float ChangeToBigAngle(float angle);
  static void PlayPlaneTargetHint(PuzzleBlockInstance& target);
};
