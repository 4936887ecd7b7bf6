#pragma once

namespace engine {
class BoxCollider;
class VirtualCamera;
struct RawPointer;
}  // namespace engine

/// Lets the player pan and zoom the virtual camera of a story scene, within a box, by fingers that pressed beside the
/// UI.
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
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;

 private:
  struct Finger {
    int finger;
    Vector2 position, pressedAt;
    double since;
    bool isPalm = false;  // it rested when another one came
  };
  void Hear(const RawPointer& raw, bool metCanvas);
  static bool Rests(const Finger& finger);
  void Follow(Finger& finger, Vector2 to);
  void Zoom();
  void Pan();
  void Approach(float smoothTime);
  Vector3 Inside(Vector3 place, Vector2 margin) const;  // so that the view passes the box by no more than the margin

  Rect rect;
  std::vector<Finger> _fingers;
  // Since the last frame, in pixels:
  Vector2 _way;       // of the fingers' middle
  float _spread = 0;  // by how much two have moved apart
  Vector3 velocity;
  Vector3 TargetPos;
};
