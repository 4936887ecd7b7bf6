#pragma once
#include "engine/ui/Pointers.h"

/// Lets the player drag a rectangle. If this object also has a button, the end of a drag doesn't count as a click.
class FrameGUIDragObject : public Component, public PointerListener {
 public:
  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  Ref<Rectangle> DragTarget;

 protected:
  void OnDisabled() override;

 private:
  void OnPointerDown(const PointerEvent& event);
  void OnDrag(const PointerEvent& event);
  void OnPointerUp(PointerEvent& event);
  /// Returns the pointer's position in the world, at the depth of DragTarget.
  Vector3 Under(const PointerEvent& event) const;
  void EnableButton(bool enabled);

  Ref<Camera> _dragCamera;
  Vector3 _dragOffset;
  bool _isDraging = false;
};
