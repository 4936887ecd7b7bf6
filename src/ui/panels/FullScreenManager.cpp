#include "ui/panels/FullScreenManager.h"

#include "engine/draw/Display.h"
#include "engine/ui/Gui.h"

namespace {

const Colour Black{0, 0, 0, 1};

}  // namespace

void FullScreenManager::OnWake() {
  Singleton::OnWake();
  _time = fadeOutCurve.Length();
}

void FullScreenManager::FadeOut() { StartFade(_time, 1); }

void FullScreenManager::FadeOut(Callback<void()> onComplete) {
  _onFadeOutComplete = std::move(onComplete);
  FadeOut();
}

void FullScreenManager::FadeIn() { FadeIn(Black); }

void FullScreenManager::FadeIn(Colour color) { StartFade(color, _time, -1); }

void FullScreenManager::FadeIn(Colour color, Callback<void()> onComplete) {
  _onFadeInComplete = std::move(onComplete);
  FadeIn(color);
}

void FullScreenManager::FadeIn(Callback<void()> onComplete) { FadeIn(Black, std::move(onComplete)); }

void FullScreenManager::FadeIn(float scale, Callback<void()> onComplete) {
  _onFadeInComplete = std::move(onComplete);
  StartFade(_time, -scale);
}

void FullScreenManager::StartFade(float timeStart, float timeScale) { StartFade(Black, timeStart, timeScale); }

void FullScreenManager::StartFade(Colour color, float timeStart, float timeScale) {
  StartFade(fadeOutCurve, color, timeStart, timeScale);
}

void FullScreenManager::StartFade(const std::optional<Curve>& curve, float timeStart, float timeScale) {
  StartFade(curve, Black, timeStart, timeScale);
}

void FullScreenManager::StartFade(const std::optional<Curve>& curve, Colour color, float timeStart, float timeScale) {
  _currentCurve = !curve || curve->Keys().empty() ? fadeOutCurve : *curve;
  _fadeColor = color;
  _time = timeStart;
  _timeScale = timeScale;
  _alpha = std::clamp(_currentCurve.At(_time), 0.f, 1.f);
  _fading = true;
}

void FullScreenManager::OnFrame() {
  if (!_fading) return;
  const float length = _currentCurve.Length();
  _time = std::clamp(_time + Clock::Delta() * _timeScale, 0.f, length);
  _alpha = std::clamp(_currentCurve.At(_time), 0.f, 1.f);
  const bool out = _timeScale > 0;
  if (_timeScale == 0 || _time != (out ? length : 0)) return;
  _fading = false;
  // Clear the callback before calling it: it may start the next fade and set that fade's callback.
  std::exchange(out ? _onFadeOutComplete : _onFadeInComplete, nullptr)();
}

void FullScreenManager::DrawGui() {
  if (_alpha <= 0.01f) return;
  if (!_texture) {
    _texture = Texture::Create(1, 1);
    _texture->Fill(Colour());
  }
  gui::SetTint({_fadeColor.r, _fadeColor.g, _fadeColor.b, _alpha});
  gui::Picture(Display::Area(), _texture);
  gui::SetTint(Colour());
}
