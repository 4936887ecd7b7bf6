#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class Button;
}

/// Makes a button shrink while it is pressed and spring back afterwards, and plays its click sound. The hit areas keep
/// their size on the screen, so that a press at the very edge still ends as a click.
class ButtonAnimation : public Component, public PointerListener {
 public:
  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  Ref<Button> MyButton;  // null: the button of this object
  WwiseAudioManager::EventType ClickEvent = WwiseAudioManager::EventType::UINormalButtonClick;
  std::vector<Ref<Rectangle>> rayCastObjs;  // empty: all RaycastEx areas below this object
  /// If this isn't empty, the click plays no sound.
  std::string AudioPath;
  bool ifPlayAnimation = true;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnDisabled() override;

 private:
  void OnPointerDown();
  void OnPointerUp();
  /// Plays the click sound, and passes the click to MyButton if this object has no button.
  void OnPointerClick(PointerEvent& event);
  /// Animates the scale of the button to `share` of its normal scale.
  void ScaleTo(float share, float seconds, Ease ease);
  float RelativeScale() const { return _scaleShare; }
  void SetRelativeScale(float share);

  static constexpr float PressToScale = 0.85f;
  static constexpr float ScaleDurationPress = 0.15f;
  static constexpr float ScaleDurationUnPress = 0.25f;
  Vector3 scaleOriginal;  // normal scale
  Vector3 _lastSetScale;  // scale that SetRelativeScale() has set last
  float _scaleShare = 1;  // current scale divided by the normal scale
  Tween _scaleTween;
};
