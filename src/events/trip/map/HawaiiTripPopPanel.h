#pragma once
#include "engine/motion/tweens/Tween.h"

namespace engine {
class RichText;
class SpriteDrawing;
}  // namespace engine

/// A small bubble on the map. It fades in, stays for a moment and fades out.
class HawaiiTripPopPanel : public Component {
 public:
  static constexpr float TimeToHide = 0.5f;
  static constexpr float TimeToQuickHide = 0.1f;
  static constexpr float TimeToShow = 0.3f;
  static constexpr float TimeShowing = 1;

  /// Shows the bubble. If it is still visible, it fades out first.
  void PopPanel();
  /// Fades the bubble in, and out again after a moment.
  virtual void RenderCloud();
  /// Sets the bubble's next content. Called while the bubble is invisible.
  virtual void SetNewPopData() {}
  virtual void ClosePre(Callback<void()> onComplete);
  virtual void SetAlpha(float alpha);
  virtual void SetAlpha(float alpha, float time, float delay, Callback<void()> onComplete);
  virtual void KillAllTween();

  Ref<SceneObject> CloudHandle;
  std::vector<Ref<SpriteDrawing>> SpriteRenderers;
  std::vector<Ref<RichText>> TextRenders;
  std::vector<Tween> tweeners;

 protected:
  void OnWake() override;

 private:
  std::vector<Tween> FadeAll(float alpha, float time);
};
