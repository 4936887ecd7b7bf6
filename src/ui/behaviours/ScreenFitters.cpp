#include "ui/behaviours/ScreenFitters.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Display.h"
#include "engine/files/Device.h"
#include "engine/ui/Canvas.h"

void CanvasScaleSizeAdjust::OnWake() {
  if (Ref<CanvasScaler> scaler = Object()->Get<CanvasScaler>())
    scaler->SetMatch(Display::Aspect() < 1.7677778f ? 0 : 1);
}

void CanvasSizeAdaptor::OnWake() {
  if (Display::Aspect() > 2)
    Rectangle::GetOrAddOn(*this)->SetSizeDelta(
        {static_cast<float>(Display::Width()), static_cast<float>(Display::Height())});
}

bool IPhoneXSafeAreaAdaptor::IsIphoneX() { return Device::Facts().Model.find("iPhone10") != std::string::npos; }

bool IPhoneXSafeAreaAdaptor::IsNotchScreen() { return Display::Aspect() >= 1.9999f; }

float IPhoneXSafeAreaAdaptor::ReverseScaleFactor() { return std::max(1.f, Display::Aspect() / ASPECT_RATIO_THRESHOLD); }

int IPhoneXSafeAreaAdaptor::GetScreenWidthPixel() {
  const float ratio = Display::Aspect();
  return ToInt(ratio <= ASPECT_RATIO_THRESHOLD ? STARNDARD_WIDTH : ASPECT_RATIO_THRESHOLD * (STARNDARD_WIDTH / ratio));
}

int IPhoneXSafeAreaAdaptor::GetScreenHeightPixel() {
  const float ratio = Display::Aspect();
  return ToInt(ratio > ASPECT_RATIO_THRESHOLD ? STANDARD_HEIGHT / ratio * STANDARD_RATIO : STARNDARD_WIDTH / ratio);
}

void IPhoneXSafeAreaAdaptor::MoveOffNotch(Transform& place) {
  if (IsNotchScreen()) place.SetLocalPosition(place.LocalPosition() - VEC3_NOTCH_DISTANCE);
}

void IPhoneXSafeAreaAdaptor::ExecuteAdaptor() {
  const float cut = (Display::Aspect() - ASPECT_RATIO_THRESHOLD) / Display::Aspect();
  Object()->Get<Camera>()->SetViewport({cut / 2, 0, 1 - cut, 1});
}

void IPhoneXSafeAreaAdaptor::StopAdaptor() { Object()->Get<Camera>()->SetViewport({0, 0, 1, 1}); }
