#pragma once
#include "engine/draw/Camera.h"
#include "engine/world/FingerTouch.h"

namespace engine {
class SceneRoot;
}

/// Lets the player pan and zoom the home. Facilities forward their touch events to this component.
class UIDraggableCamera : public Component {
 public:
  enum class DragEffect { None, Momentum, MomentumAndSpring };

  /// Takes the bounds from the regions. Call this again after the regions were rebuilt.
  void SetBounds();
  void Press(bool isPressed);
  /// `delta` is in screen pixels.
  void Drag(Vector2 delta);
  /// Does nothing.
  void Scroll(float) {}
  void OnPinch(Pinch gesture);
  void OnPinchEnded();

  /// Moves the view back if it shows more than `margin` pixels outside the home: at once, or with a spring. Returns
  /// true if it had to move.
  bool ConstrainToBounds(bool immediate, float margin = 0);
  /// Returns how far the view is outside the home.
  Vector3 CalculateConstrainOffset(float margin = 0);
  /// Returns the nearest camera position at which the whole view is inside the home.
  Vector3 ClampToBounds(Vector3 position);

  PROPERTY float PinchScaleFactor() const;
  PROPERTY Vector2 currentMomentum() const { return mMomentum; }
  void SetcurrentMomentum(Vector2 value) { mMomentum = value; }

  static constexpr float ReferenceAspectRatio = 0.5625f;
  static constexpr float Overrun = 100;  // pixels outside the home that a drag or a fling may show

  bool IsTesselGameCustom = false;  // use the bounds of the regions, not of the pictures below rootForBounds
  float CameraZ = 0;
  float CameraSizeMin = 4, CameraSizeMax = 6.4f;
  float CameraPinchAdjust = 0.2f;  // how far a pinch may exceed CameraSizeMin and CameraSizeMax
  float Strength = 9;              // how fast the momentum fades
  float SPStreagth = 13;           // strength of the spring that pulls the view back
  bool IsPinchFactorTesting = false;
  float pinchScaleFactor = 1.4f;  // zoom per centimetre; only for testing
  Ref<Transform> rootForBounds;
  Vector2 scale{1, 1};
  DragEffect dragEffect = DragEffect::MomentumAndSpring;
  bool smoothDragStart = true;  // ignore the first drag event of a press, because it contains a jump
  float momentumAmount = 35;    // percent of a drag that becomes momentum

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void DrawGui() override;

 private:
  Vector3 OffsetOutsideBounds(Vector3 position, float margin);
  void MoveBy(Vector2 offset);
  void Follow(Vector2 offset);
  void StopSpring();
  void StopGliding();

  Ref<Camera> mCam;
  Ref<SceneRoot> mRoot;
  Vector3 mMomentum;
  bool mDragStarted = false;
  bool _isPinching = false;
  bool _isPinchedThisFrame = false;
  bool _dragged = false;                // a drag was handled in this frame
  std::vector<Vector2> _dragDeltaList;  // drags of several fingers in this frame
};
