#pragma once
#include "engine/draw/SpriteDrawing.h"

/// Aligns the transforms of facilities to a grid. For layout tools.
class LayoutTransformHelper {
 public:
  static float CalculateZ(Vector3 basePos, Vector3 curPos);
  /// Rounds the value down to a multiple of `step`.
  static float StepValue(float value, float step);
  /// Rounds the local x and y down to the grid, and sets z to 0.
  static void StepPosition(Ref<Transform> t);
  /// Sets the rotation to 0.
  static void StepRotation(Ref<Transform> t);
  /// Rounds the scale down to whole numbers, but at least to 1.
  static void StepScale(Ref<Transform> t);
  static void LayoutTransform(Ref<Transform> t, bool isAlignPos, bool isAlignRotation, bool isAlignScale);

 private:
  static constexpr float _planeZDegree = 30;
  static constexpr float _step = 1;
  static inline const float _zFactor = 3 * std::atan(_planeZDegree * 0.017453292f);
};

/// Tells layout tools which parts of an object's transform to align to the grid.
class VirtualTransformAligner : public Component {
 public:
  bool IsAlignPos = true;
  bool IsAlignRotation = true;
  bool IsAlignScale = true;
};

/// A box that represents a facility in layout tools.
class VirtualBoxModel : public Component {
 public:
  int DrawType = 1;  // a value of the old Facility::DrawType; 1: Atlas
  std::string SpriteName;
  Ref<Transform> PivotTransform;
  Ref<SpriteDrawing> SpriteRenderer;
  Vector2 SpritePivot{0.5f, 0.5f};
  bool CanRotate = true;
  bool IsNavMeshCollider = false;
  Ref<Component> _facility;
  float _fixedZValue = 0;
};
