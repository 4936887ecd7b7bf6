#pragma once
#include "engine/ui/Pointers.h"

/// Lets the finger carry a rectangle about. A button on this object does not click at the end of the drag.
class FrameGUIDragObject : public Component, public TakesPointer {
 public:
  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  Ref<Rectangle> DragTarget;

 protected:
  void OnDisabled() override;

 private:
  void OnPointerDown(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void OnPointerUp(PointerEvent& event);
  /// The pointer's place in the world, at the target's depth.
  Vector3 Under(const PointerEvent& event) const;
  void EnableButton(bool enabled);

  Ref<Camera> _dragCamera;
  Vector3 _dragOffset;
  bool _isDraging = false;
};
