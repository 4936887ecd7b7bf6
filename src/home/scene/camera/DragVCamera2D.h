#pragma once

namespace engine {
class BoxCollider;
class VirtualCamera;
}  // namespace engine

/// Lets the player pan and zoom the virtual camera of a story scene, within a box.
class DragVCamera2D : public Component {
 public:
  /// One step of its way to a place, for who leads the view while the player may not. A drag goes on from there.
  void Lead(Vector2 to, float smoothTime);

  Ref<VirtualCamera> cam;
  Ref<BoxCollider> AreaBox;
  bool CamInputControl = true;
  Vector2 Edge;  // how far a held drag may pull the view past the box
  float maxZoom = 10;
  float minZoom = 0.5f;
  float zoomSens = 0.25f;  // of the wheel

 protected:
  void OnWake() override;
  void OnFrame() override;

 private:
  void Zoom();
  void Pan();
  void Approach(float smoothTime);
  Vector3 Inside(Vector3 place, Vector2 margin) const;  // so that the view passes the box by no more than the margin

  Rect rect;
  Vector2 lastPos;         // of the pointer, from the main camera
  float lastDistance = 0;  // between two fingers, in pixels
  size_t lastTouchCount = 0;
  bool _isDragging = false;
  Vector3 velocity;
  Vector3 TargetPos;
};
