#pragma once
#include "engine/draw/Camera.h"
#include "engine/world/FingerTouch.h"

namespace engine {
class SceneRoot;
}

/// Lets the player pan and zoom the home. Facilities pass on what the finger does to them.
class UIDraggableCamera : public Component {
 public:
  enum class DragEffect { None, Momentum, MomentumAndSpring };

  /// After the regions were made anew.
  void SetBounds();
  void Press(bool isPressed);
  /// In pixels of the screen.
  void Drag(Vector2 delta);
  void Scroll(float) {}
  void OnPinch(Pinch gesture);
  void OnPinchEnded();

  /// Brings the view back to the home, of which it may leave a margin of pixels. True when it had to move.
  bool ConstrainToBounds(bool immediate, float margin = 0);
  /// By how much it stands outside.
  Vector3 CalculateConstrainOffset(float margin = 0);
  /// The nearest place at which the whole view lies in the home.
  Vector3 InsideBounds(Vector3 position);

  PROPERTY float PinchScaleFactor() const;
  PROPERTY Vector2 currentMomentum() const { return mMomentum; }
  void SetcurrentMomentum(Vector2 value) { mMomentum = value; }

  static constexpr float ReferenceAspectRatio = 0.5625f;
  static constexpr float Overrun = 100;  // pixels, while a finger is down

  bool IsTesselGameCustom = false;  // the bounds are the regions', not those of the pictures below the root
  float CameraZ = 0;
  float CameraSizeMin = 4, CameraSizeMax = 6.4f;
  float CameraPinchAdjust = 0.2f;  // how far a pinch may go past them
  float Strength = 9;              // with which the momentum dies down
  float SPStreagth = 13;           // of the spring back into the bounds
  bool IsPinchFactorTesting = false;
  float pinchScaleFactor = 1.4f;  // zoom for a centimetre, while testing
  Ref<Transform> rootForBounds;
  Vector2 scale{1, 1};
  DragEffect dragEffect = DragEffect::MomentumAndSpring;
  bool smoothDragStart = true;  // the first drag of a press, which carries a jump, is swallowed
  float momentumAmount = 35;    // percent of a drag

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnLateFrame() override;
  void DrawGui() override;

 private:
  Vector3 OffsetAt(Vector3 position, float margin);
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
  bool _dragged = false;                // in this frame
  std::vector<Vector2> _dragDeltaList;  // of several fingers, in this frame
};
