#pragma once
#include "framework/MarlowGameEvent.h"

/// Controls the painted shadows of a model, of which only one is shown at a time.
class ModelShadowControl : public Component {
 public:
  class ShadowControlEvent : public MarlowFramework::MarlowGameEvent {
   public:
    std::string ModelName;
    bool IsVisible = false;
    float FadeDuration = 0;
  };

  void SetVisible(bool isVisible);
  /// Fades the shadow out, then hides it.
  void Fade(float fadeDuration);
  void SetIndex(int index);

  std::vector<Ref<SceneObject>> ShadowObjs;
  int ShadowIndex = 0;
  std::string ModelName;  // the shadow reacts to ShadowControlEvents with this name
  bool InitialVisible = false;
  float alpha = -1;  // alpha of the visible shadow; below 0: take it from the sprite
  Ref<SceneObject> ShadowObj;

 protected:
  void OnWake() override;

 private:
  void OnShadowControlEvent(const ShadowControlEvent& e);
  void Hide();
  bool HasShadow(int index) const;
};

/// Keeps a shadow on the floor under a foot, and draws it behind the foot.
class ShadowPositionAdjust : public Component {
 public:
  Ref<Transform> TransTargetFoot;
  Ref<Transform> TransBodyRoot;

 protected:
  void OnFrame() override;
};
