#pragma once
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"
#include "services/audio/WwiseAudioManager.h"

namespace engine {
class Button;
}

/// Lets a button shrink under the finger, spring back and sound. Its hit areas keep their place on the screen, so that
/// a press at the very edge still ends as a click.
class ButtonAnimation : public Component, public TakesPointer {
 public:
  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  Ref<Button> MyButton;  // the object's own when none is named
  WwiseAudioManager::EventType ClickEvent = WwiseAudioManager::EventType::UINormalButtonClick;
  std::vector<Ref<Rectangle>> rayCastObjs;  // every RaycastEx below when none is named
  std::string AudioPath;                    // with one the click does not sound
  bool ifPlayAnimation = true;

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void OnDisabled() override;

 private:
  void OnPointerDown();
  void OnPointerUp();
  void OnPointerClick(PointerEvent& event);
  void MoveTo(float share, float seconds, Ease ease);
  float Share() const { return _share; }
  void SetShare(float share);

  static constexpr float PressToScale = 0.85f;
  static constexpr float ScaleDurationPress = 0.15f;
  static constexpr float ScaleDurationUnPress = 0.25f;
  Vector3 scaleOriginal;  // at rest
  Vector3 _shown;         // what it has made of it
  float _share = 1;       // of the scale at rest
  Tween _moving;
};
