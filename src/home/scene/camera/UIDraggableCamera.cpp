#include "home/scene/camera/UIDraggableCamera.h"

#include "engine/draw/Display.h"
#include "engine/motion/tweens/Easing.h"
#include "engine/motion/tweens/SpringMover.h"
#include "engine/ui/Gui.h"
#include "engine/ui/Pointers.h"
#include "engine/world/SceneRoot.h"
#include "engine/world/TouchCamera.h"
#include "framework/timers/TimerUtility.h"
#include "home/scene/camera/CameraControl.h"
#include "home/scene/regions/RegionManager.h"

namespace {

constexpr float MomentumScale = 45;  // scales the momentum, so that a fling continues at the speed of the finger

}  // namespace

void UIDraggableCamera::OnWake() {
  mCam = Object()->Get<Camera>();
  mRoot = Object()->FindUpwards<SceneRoot>();
  if (Ref<TouchCamera> touch = Object()->Get<TouchCamera>()) touch->Pinched.Add({this, &UIDraggableCamera::OnPinch});
  // Set the depth here and not in OnFirstFrame(): the home scene already uses the camera's depth before the first
  // frame, to calculate where the camera must go.
  const Vector3 position = GetTransform()->Position();
  GetTransform()->SetPosition({position.x, position.y, CameraZ});
}

void UIDraggableCamera::OnFirstFrame() {
  SetBounds();
  if (rootForBounds) return;
  Log::Error("{} needs the 'Root For Bounds' parameter to be set", Object()->Path());
  SetEnabled(false);
}

void UIDraggableCamera::SetBounds() {
  if (IsTesselGameCustom) rootForBounds = RegionManager::Instance()->GetTransform();
}

void UIDraggableCamera::Press(bool isPressed) {
  if (isPressed) mDragStarted = false;
  if (!rootForBounds) return;
  if (isPressed)
    StopGliding();
  else if (dragEffect == DragEffect::MomentumAndSpring)
    ConstrainToBounds(false);
}

void UIDraggableCamera::Drag(Vector2 delta) {
  if (smoothDragStart && !std::exchange(mDragStarted, true)) return;
  if (Ref<CameraControl> control = Object()->Get<CameraControl>()) control->CancelForceMove();
  TouchCamera::SetClickModeOfCurrentTouch(ClickMode::ByDistance);
  if (mRoot) delta = delta * mRoot->ReferencePixelsPerPixel();
  const float factor = mCam->HalfHeight() * ReferenceAspectRatio * Display::Aspect();
  scale = {factor, factor};
  const Vector2 offset = -delta * factor;
  if (TouchCamera::TouchCount() >= 2)
    _dragDeltaList.push_back(offset);
  else if (!std::exchange(_dragged, true))
    Follow(offset);
}

void UIDraggableCamera::Follow(Vector2 offset) {
  MoveBy(offset);
  mMomentum += Vector3(offset * (0.01f * momentumAmount * 0.67f));
  if (dragEffect != DragEffect::MomentumAndSpring && ConstrainToBounds(true)) mMomentum = {};
  ConstrainToBounds(true, Overrun);
}

void UIDraggableCamera::OnFrame() {
  const bool held = TouchCamera::TouchCount() > 0, glides = mMomentum.Length() > 0.01f;
  const Vector2 step = DampVelocityAndGetDistance(mMomentum, Strength, Clock::RealDelta());
  if (held) return StopSpring();
  if (!glides) return;
  MoveBy(step * MomentumScale);
  // A fast fling must not show the area outside the home before the spring pulls the view back.
  ConstrainToBounds(true, Overrun);
  if (!ConstrainToBounds(dragEffect == DragEffect::None)) StopSpring();
}

void UIDraggableCamera::OnLateFrame() {
  if (!_dragDeltaList.empty() && !_isPinchedThisFrame) {
    Vector2 sum;
    for (Vector2 offset : _dragDeltaList) sum += offset;
    Follow(sum / static_cast<float>(_dragDeltaList.size()));
  }
  _dragDeltaList.clear();
  _isPinchedThisFrame = _dragged = false;
}

void UIDraggableCamera::OnPinch(Pinch gesture) {
  if (gesture.phase == PinchPhase::Started) _isPinching = true;
  if (gesture.phase == PinchPhase::Started || !_isPinching) return;
  if (gesture.phase != PinchPhase::Updated) return OnPinchEnded();
  Ref<CameraControl> control = Object()->Get<CameraControl>();
  const float centimetres = gesture.delta / Display::PixelsPerCentimetre();
  const float size = std::clamp(control->screenEdgeBuffer - centimetres * PinchScaleFactor(),
                                CameraSizeMin - CameraPinchAdjust, CameraSizeMax + CameraPinchAdjust);
  mCam->SetHalfHeight(size);
  control->CameraZoom(size, true);
  ConstrainToBounds(true, Overrun);
  _isPinchedThisFrame = gesture.delta != 0;
}

void UIDraggableCamera::OnPinchEnded() {
  _isPinching = false;
  Ref<CameraControl> control = Object()->Get<CameraControl>();
  control->CameraZoom(std::clamp(control->screenEdgeBuffer, CameraSizeMin, CameraSizeMax), false);
  TimerUtility::Instance()->AddNextFrame({this, &UIDraggableCamera::StopGliding}, Object());
}

float UIDraggableCamera::PinchScaleFactor() const { return IsPinchFactorTesting ? pinchScaleFactor : 1.4f; }

bool UIDraggableCamera::ConstrainToBounds(bool immediate, float margin) {
  const Vector3 offset = CalculateConstrainOffset(margin);
  if (offset == Vector3()) return false;
  const Vector3 inside = GetTransform()->Position() - offset;
  if (immediate)
    GetTransform()->SetPosition(inside);
  else
    SpringMover::Begin(Object(), inside, SPStreagth);
  return true;
}

Vector3 UIDraggableCamera::CalculateConstrainOffset(float margin) {
  return OffsetOutsideBounds(GetTransform()->Position(), margin);
}

Vector3 UIDraggableCamera::ClampToBounds(Vector3 position) { return position - OffsetOutsideBounds(position, 0); }

Vector3 UIDraggableCamera::OffsetOutsideBounds(Vector3 position, float margin) {
  if (!rootForBounds || rootForBounds->Object()->ChildCount() == 0) return {};
  const Bounds home = IsTesselGameCustom ? RegionManager::Instance()->CalculateAbsoluteBounds()
                                         : BoundsOfPictures(*rootForBounds->Object());
  const Rect pixels = mCam->PixelArea();
  const Vector3 shift = position - GetTransform()->Position();
  const Vector3 low = mCam->ScreenToWorld({pixels.x + margin, pixels.y + margin}) + shift;
  const Vector3 high = mCam->ScreenToWorld({pixels.Right() - margin, pixels.Top() - margin}) + shift;
  return CoverOffset({home.centre.x - home.size.x / 2, home.centre.y - home.size.y / 2, home.size.x, home.size.y},
                     {low.x, low.y, high.x - low.x, high.y - low.y});
}

void UIDraggableCamera::MoveBy(Vector2 offset) {
  GetTransform()->SetLocalPosition(GetTransform()->LocalPosition() + Vector3(offset));
}

void UIDraggableCamera::StopSpring() {
  if (Ref<SpringMover> spring = Object()->Get<SpringMover>()) spring->SetEnabled(false);
}

void UIDraggableCamera::StopGliding() {
  mMomentum = {};
  StopSpring();
}

/// Draws a slider for the pinch factor, made of text characters. Only for testing.
void UIDraggableCamera::DrawGui() {
  if (!IsPinchFactorTesting) return;
  constexpr float Least = 1, Most = 1.5f;
  const Rect screen = Display::Area(), slider{screen.width / 2 - 250, screen.height - 60, 500, 40};
  const Vector2 pointer{Pointers::Position().x, screen.height - Pointers::Position().y};
  if (Pointers::IsPressed() && slider.Contains(pointer))
    pinchScaleFactor = Lerp(Least, Most, (pointer.x - slider.x) / slider.width);
  gui::Label({slider.x, slider.y - 40, slider.width, 40}, fmt::format("{:.2f}", pinchScaleFactor));
  gui::Label(slider, "[", {.alignment = {0, 0.5f}});
  gui::Label(slider, "O", {.alignment = {(pinchScaleFactor - Least) / (Most - Least), 0.5f}});
  gui::Label(slider, "]", {.alignment = {1, 0.5f}});
}
