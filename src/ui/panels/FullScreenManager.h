#pragma once
#include "engine/draw/pictures/Texture.h"
#include "engine/motion/Curve.h"
#include "framework/Singleton.h"

/// Covers the whole screen with one colour. FadeIn() makes the colour appear, and it stays visible until FadeOut()
/// removes it. Each fade starts from the present alpha.
class FullScreenManager : public MarlowFramework::Singleton<FullScreenManager> {
 public:
  PROPERTY bool IsFading() const { return _fading; }
  /// True if the colour has disappeared completely.
  PROPERTY bool IsFadeOut() const { return !_fading && _timeScale > 0; }
  /// True if the colour covers the screen completely.
  PROPERTY bool IsFadeIn() const { return !_fading && _timeScale < 0; }

  void FadeOut();
  void FadeOut(Callback<void()> onComplete);
  void FadeIn();
  void FadeIn(Colour color);
  void FadeIn(Colour color, Callback<void()> onComplete);
  void FadeIn(Callback<void()> onComplete);
  void FadeIn(float scale, Callback<void()> onComplete);
  /// If `timeScale` is negative, the curve is played backwards.
  void StartFade(float timeStart, float timeScale);
  void StartFade(Colour color, float timeStart, float timeScale);
  void StartFade(const std::optional<Curve>& curve, float timeStart, float timeScale);
  void StartFade(const std::optional<Curve>& curve, Colour color, float timeStart, float timeScale);

  Curve fadeOutCurve{{{0, 1, 0, 0}, {1, 0, 0, 0}}};

 protected:
  void OnWake() override;
  void OnFrame() override;
  void DrawGui() override;

 private:
  Colour _fadeColor;
  Asset<Texture> _texture;  // one white pixel, tinted when it is drawn
  Curve _currentCurve;
  float _time = 0;
  float _timeScale = 1;
  float _alpha = 0;
  bool _fading = false;
  Callback<void()> _onFadeInComplete, _onFadeOutComplete;
};
