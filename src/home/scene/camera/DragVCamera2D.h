#pragma once

namespace engine {
class BoxCollider;
class VirtualCamera;
struct RawPointer;
}  // namespace engine

/// Lets the player pan and zoom the virtual camera of a story scene, within a box. Ignores fingers that were pressed on
/// the UI.
class DragVCamera2D : public Component {
 public:
  /// Moves the camera one step towards `to`. Called while the game moves the camera, and not the player. A later drag
  /// continues from the new position.
  void StepTowards(Vector2 to, float smoothTime);

  Ref<VirtualCamera> cam;
  Ref<BoxCollider> AreaBox;
  bool CamInputControl = true;
  Vector2 Edge;  // how far a drag may pull the view out of its allowed area
  float maxZoom = 10;
  float minZoom = 0.5f;
  float zoomSens = 0.25f;  // how much the mouse wheel zooms

 protected:
  void OnWake() override;
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  struct Finger {
    int finger;
    Vector2 position, pressedAt;
    double since;
    bool isPalm = false;  // the finger was resting when another finger was pressed
  };
  void OnRawPointer(const RawPointer& raw, bool metCanvas);
  static bool IsRestingFinger(const Finger& finger);
  void AddFingerMovement(Finger& finger, Vector2 to);
  void Zoom();
  void Pan();
  void MoveTowardsTarget(float smoothTime);
  /// Returns the nearest position at which the view leaves the box by no more than `margin`.
  Vector3 Inside(Vector3 place, Vector2 margin) const;

  Rect rect;
  std::vector<Finger> _fingers;
  // Movements of the fingers since the last frame, in pixels.
  Vector2 _dragDelta;      // movement of the centre between the fingers
  float _spreadDelta = 0;  // how much the distance between two fingers has grown
  Vector3 velocity;
  Vector3 TargetPos;
};
