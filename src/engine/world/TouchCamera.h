#pragma once
#include "engine/core/objects/Component.h"
#include "engine/world/FingerTouch.h"

namespace engine {

struct RawPointer;

/// Stands beside a camera and tells the object of the front collider what fingers do to it, by name: "OnPress" (bool),
/// "OnDrag" (pixels), "OnLongPress", "OnClick", "OnScroll" (amount). Components that are switched off hear it too. A
/// press that meets a canvas never comes here. The left mouse button is a finger.
class TouchCamera : public Component {
 public:
  static int TouchCount();
  /// Presses under way end without a click.
  static void EndTouches();
  static std::optional<FingerTouch> TouchOn(Ref<SceneObject> object);
  /// Of the finger that presses the object; the pointer's without one.
  static Vector2 PositionOn(Ref<SceneObject> object);
  /// For the finger whose notice is being heard.
  static void SetClickMode(ClickMode mode);
  /// The frame's input step, after the pointers'.
  static void StepAll();

  float HoldDelay = 0.6f;  // seconds until a press is a long one
  /// Comes before the drags of its frame.
  Listeners<void(Pinch)> Pinched;

 protected:
  void OnEnabled() override;
  /// Presses under way end without a click.
  void OnDisabled() override;

 private:
  void Hear(const RawPointer& raw, bool metCanvas);
  Ref<SceneObject> ObjectAt(Vector2 screen) const;
  void Begin(int finger, Vector2 position);
  void End(int finger, bool mayClick);
  void Step();
  void TellDrag(int finger);
  void TellWay(int finger, Vector2 to);
  void TellHold(int finger);
  void FollowPinch();
  void EndPinch();

  std::optional<float> _spread;  // between the first two fingers, as last told
  bool _pinching = false;
};

}  // namespace engine
